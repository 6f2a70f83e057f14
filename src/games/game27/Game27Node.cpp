/*
 * Lets rows of lanterns drift by and scores the touches on those that fit the round's rule.
 * LoadRoundScene draws the rule and the heading, and RoundStart starts Drift, which shows the
 * rule, fills the river and then moves it frame by frame. Slide lays a new row whenever the way
 * covered has reached due_. Taps collect in batch_ with their counts until CloseBatch scores them
 * as one action; a short timer, a lifted finger or the approaching end of play closes it.
 */
#include "games/game27/Game27Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/ColorOf.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"
#include "game/kit/TallScreen.h"

namespace game27 {

EXPOSE(Game27Node, road, title, wanted, titleText, GetCurrentScoreDiffByRight, Tap)

namespace {

constexpr float kTitleStands = 4, kTitleFlies = 0.3f;
constexpr float kTogether = 0.1f;  // seconds between presses that count together
// Rows that come from above or below, and from the side, are so far apart.
constexpr float kCell = 310, kSideCell = 246;
constexpr Vec2 kHeadings[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};

}  // namespace

void Game27Node::InitGameDataAndPnl() {
  HOTFIX();
  for (const JsonData& row : NeedTable("Game27DataConfig")) {
    // A lantern's values are positions in these two lists, so the order of the table's rows
    // matters. Type "1" is a colour, and the others are shapes.
    const bool isColor = row["TpyeId"].Text() == "1";
    Named named{GetLanguage(row["LanguageId"].Text()), {{}, row["DataId"].Text()}};
    if (isColor) named.tint.color = MiscUtils::StrToColor(row["Data"].Text(), ',');
    (isColor ? colors_ : shapes_).push_back(std::move(named));
  }
}

// ---- A round

void Game27Node::LoadRoundScene() {
  HOTFIX();
  batch_.clear();
  multipointNum_ = wrongNum_ = 0;
  // The deal gets the sizes of both lists, which must therefore have been read before the first
  // round.
  deal_ = {Row(), static_cast<int>(colors_.size()), static_cast<int>(shapes_.size()), Chance()};
  // A direction of 0 is drawn by chance from 1 to 4; the number less one picks the heading.
  const int direction = Row().slideDirection ? Row().slideDirection : Chance().Range(1, 5);
  road->heading = kHeadings[direction - 1];
  road->Clear();
  // The first row is due at once, from where the road stands now.
  due_ = road->Way();
  // Each half of the rule has a line of its own.
  std::string words = Title();
  constexpr std::string_view kAnd = " · ";
  if (const size_t at = words.find(kAnd); at != std::string::npos)
    words.replace(at, kAnd.size(), "\n");
  titleText->SetText(words);
  wanted->DestroyChildren();
  const Lantern& sample = deal_.Wanted();
  // A sign that may have any colour has to be seen, too.
  const Game27Item::Tint sign =
      sample[kSign] == kOpen ? Game27Item::Tint{ColorOf("#6E648C"), {}} : TintOf(sample[kSign]);
  static_cast<Game27Item&>(GamePiece::Make(Game27Item::typeInfo, *wanted))
      .Show(sample, TintOf(sample[kLamp]), sign);
  title->SetActive(false);
  // In a play the title brings it.
  if (referee) referee->SetTask(currentGamePage ? "" : Title());
}

std::string Game27Node::ColorName(int color) const {
  if (color == kOpen) return {};
  const Named& named = colors_.at(static_cast<size_t>(color));
  // For those who need numbers, the colour's number follows its name in brackets.
  return AchromatopsiaManger::IsAchromatopsia() ? named.text + " (" + named.tint.number + ")"
                                                : named.text;
}

// What the rule leaves open has no colour.
Game27Item::Tint Game27Node::TintOf(int color) const {
  if (color == kOpen) return {ColorOf("#CFC6DE"), {}};
  return colors_.at(static_cast<size_t>(color)).tint;
}

std::string Game27Node::Title() const {
  const Lantern& wanted = deal_.Wanted();
  const std::string shape =
      wanted[kShape] == kOpen ? "" : shapes_.at(static_cast<size_t>(wanted[kShape])).text;
  // The rule's type picks the sentence, and parts left open go in as empty text.
  return MultilingualManager::Format("game27.rule" + std::to_string(Row().correctType),
                                     ColorName(wanted[kSign]), shape, ColorName(wanted[kLamp]));
}

void Game27Node::RoundStart() {
  HOTFIX();
  (void)Start(Drift());
}

Routine Game27Node::Drift() {
  if (currentGamePage) {
    title->SetActive(true);
    title->SetPosition({});
    Tween::Opacity(*title, 1, 0.15f).From(0.f);
    Tween::Scale(*title, 1, 0.2f).From(0.8f).With(Ease::OutBack);
    // Without a page this whole part is left out, and the river starts at once.
    co_await Seconds(kTitleStands);
    PlayTempSound("Click");
    // To the task's line.
    const Vec2 up{0, main->Height() / 2 + 108 + TallScreen::ShiftOf(Host())};
    Tween::Scale(*title, 0.7f, kTitleFlies);
    // The title fades during the last 0.1 of its 0.3 seconds of flight.
    Tween::Opacity(*title, 0, 0.1f).Delay(kTitleFlies - 0.1f);
    co_await Tween::Position(*title, up, kTitleFlies).With(Ease::InOutQuad);
    if (referee) referee->SetTask(Title());
  }
  Tween::Opacity(*road->load, 1, 0.2f).From(0.f);
  const float length = road->heading.x != 0 ? road->Host().Width() : road->Host().Height();
  // Slide lays at most one row a call, so the river is filled in steps of one row. A length of
  // 1000 with rows of 310 takes four steps.
  for (float filled = 0; filled < length; filled += RowLength()) Slide(RowLength());
  while (true) {
    // A slideSpeed of 1.5 moves the river 150 units a second, whatever the frame rate.
    co_await NextFrame();
    // The river waits for who learns.
    if (currentGamePage || Reachable(true, 0).empty())
      Slide(Row().slideSpeed * 100 * Clock::Delta());
  }
}

// ---- The river

float Game27Node::RowLength() const { return road->heading.x != 0 ? kSideCell : kCell; }

void Game27Node::Slide(float distance) {
  road->Slide(distance);
  if (road->Way() < due_) return;
  // The row is laid with the distance by which it is late, and due_ grows by exactly one row and
  // not from the present way. The spacing thus stays even when a frame oversteps the mark.
  LayRow(road->Way() - due_);
  due_ += RowLength();
}

void Game27Node::LayRow(double late) {
  // When the river runs sideways, a row stands upright and its places lie one below the other, the
  // first on top.
  const bool isUpright = road->heading.x != 0;
  const Vec2 cell{isUpright ? kSideCell : road->Host().Width() / kPlaces, kCell};
  SceneObject* row = SceneObject::Create("row", &*road->load);
  row->SetSize(isUpright ? Vec2{cell.x, cell.y * kPlaces} : Vec2{cell.x * kPlaces, cell.y});
  const LanternRow lanterns = deal_.NextRow(Row(), Chance());
  for (size_t i = 0; i < lanterns.size(); ++i) {
    if (!lanterns[i]) continue;
    SceneObject* place = SceneObject::Create("place", row);
    // Places are counted from the middle of the row: three of them would lie at -1, 0 and 1 cells.
    const float away = static_cast<float>(i) - (kPlaces - 1) / 2.f;
    place->SetPosition(isUpright ? Vec2{0, -away * cell.y} : Vec2{away * cell.x, 0});
    auto& item = static_cast<Game27Item&>(GamePiece::Make(Game27Item::typeInfo, *place));
    const Lantern& lantern = *lanterns[i];
    item.Show(lantern, TintOf(lantern[kLamp]), TintOf(lantern[kSign]));
    item.onTap = [this](GamePiece& piece) { Tap(static_cast<Game27Item&>(piece)); };
    // A lifted finger ends the batch just when its lantern belongs to it, so letting go of one
    // from an earlier batch does not cut the present one short.
    item.onLift = [this](Game27Item& lifted) {
      if (std::ranges::find(batch_, &lifted, &Ref<Game27Item>::Get) != batch_.end()) CloseBatch();
    };
  }
  road->Lay(*row, late);
  if (road->heading.y < 0) row->SetFirst();  // behind the lanterns that its light falls on
}

// ---- Touches

void Game27Node::Tap(Game27Item& item) {
  HOTFIX(item);
  // The first touch of a batch starts its timer, so this test has to come before the lantern is
  // added.
  if (batch_.empty()) closing_ = Start(CloseSoon());
  batch_.emplace_back(&item);
  // A lantern touched before joins the batch but is not counted again.
  if (std::exchange(item.isTouched, true)) return;
  if (deal_.IsRight(item.lantern)) {
    ++multipointNum_;
    Record().set_right_card_count(Record().right_card_count() + 1);
    Marks().ShowRight(item.Host(), 1);
    item.Flare();
  } else {
    ++wrongNum_;
    Marks().ShowWrong(item.Host());
  }
  // Nothing counts after the end.
  if (currentGamePage && Model().GetRemainTime() <= kTogether) CloseBatch();
}

Routine Game27Node::CloseSoon() {
  co_await Seconds(kTogether);
  CloseBatch();
}

void Game27Node::CloseBatch() {
  // The timer is stopped first; after an early close it would otherwise run on and end the next
  // batch too soon.
  closing_.Stop();
  batch_.clear();
  // The counts are taken and set to zero together, so that the next batch starts empty.
  const int rights = std::exchange(multipointNum_, 0), wrongs = std::exchange(wrongNum_, 0);
  // A batch counts once however many lanterns it has: two right and one wrong add 1 to each of
  // these three records, then give WrongAction(1) and RightAction(2). One made up of lanterns
  // touched before adds nothing.
  Record().set_total(Record().total() + (rights + wrongs > 0));
  Record().set_right_count(Record().right_count() + (rights > 0));
  Record().set_multi_point_count(Record().multi_point_count() + (rights > 1));
  if (rights > 1) Marks().ShowPill(MultilingualManager::Format("game27.together", rights));
  if (wrongs) WrongAction(wrongs);
  if (rights) RightAction(rights);
}

// Three at once count twice.
int Game27Node::GetCurrentScoreDiffByRight(int resultCount, int targetItemId,
                                           float comboCountMultiple) {
  HOTFIX_RESULT(resultCount, targetItemId, comboCountMultiple);
  // Three lanterns at 10 points with a combo of 1.5 give 30 * 1.5 * 2 = 90, two give 30. Fractions
  // are cut off.
  const float points = static_cast<float>(resultCount * GetRightActionScore(targetItemId));
  return static_cast<int>(points * comboCountMultiple * (resultCount > 2 ? 2 : 1));
}

float Game27Node::GetDepthEvalEfficency() {
  HOTFIX_RESULT();
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const int touched = player.currentRightCount + player.currentWrongCount;
  // Without play time or touches the result is 0 and nothing is divided. Otherwise it is the share
  // of right ones over the time: 30 of 40 in 60 gives 0.0125.
  if (Model().playTime <= 0 || touched == 0) return 0;
  return static_cast<float>(player.currentRightCount) / Model().playTime /
         static_cast<float>(touched);
}

// ---- What a finger would do

std::vector<Game27Item*> Game27Node::Reachable(bool right, float seconds) const {
  const Rect water = road->Host().WorldRect();
  // At a slideSpeed of 1.5, looking 2 seconds ahead shifts the lanterns by 300.
  const Vec2 drift = road->heading * (seconds * Row().slideSpeed * 100);
  std::vector<Game27Item*> items;
  for (Game27Item* item : road->load->GetAllBelow<Game27Item>()) {
    const Rect now = item->Host().WorldRect();
    if (item->isTouched || deal_.IsRight(item->lantern) != right) continue;
    // Two opposite corners must be in the water now, and the centre must still be there after the
    // drift, or the finger would come too late.
    if (water.Contains({now.x, now.y}) && water.Contains({now.Right(), now.Top()}) &&
        water.Contains(now.Center() + drift))
      items.push_back(item);
  }
  return items;
}

Gesture Game27Node::Answer(bool right) {
  int things = 0;
  // Every part that the rule fixes adds 0.1 to the thinking time: two make 0.9, and in a play the
  // lantern has to stay for twice that, 1.8 seconds.
  for (const int value : deal_.Wanted()) things += value != kOpen;
  const float thinking = 0.7f + 0.1f * static_cast<float>(things);
  const float ahead = currentGamePage ? 2 * thinking : 0;  // the river waits for who learns
  const auto items = Reachable(right, ahead);
  // The wait also ends when the round is no longer open, as no lantern might come then.
  if (items.empty())
    return Gesture::Wait(
        *this, [this, right, ahead] { return !IsOpen() || !Reachable(right, ahead).empty(); });
  const Gesture one = Gesture::Tap(*items[0], thinking);
  // Two right lanterns are tapped together, which can count as one touch of several.
  return right && items.size() > 1 ? one.With(Gesture::Tap(*items[1])) : one;
}

}  // namespace game27
