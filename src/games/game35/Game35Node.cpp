/*
 * Runs a memory game as a chain of questions: Refresh shows the words, lays out the cards and
 * opens the input, OnClick judges a card, and Answered clears the stage and starts Refresh again.
 * The question, its cards and wrongNum are renewed each time, while the round's record keeps
 * growing.
 */
#include "games/game35/Game35Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"

namespace game35 {

EXPOSE(Game35Node, up, down, light, mapParent, upText, downText, wrongNum, OnClick)

namespace {
constexpr float kSlide = 0.3f;
}  // namespace

void Game35Node::InitGameDataAndPnl() {
  HOTFIX();
  // All words are written equally large: as the longest one allows.
  constexpr float kSign = 130, kSignRoom = 640, kCard = 88, kCardRoom = 316;
  float longest = 0;
  upText->SetFontSize(kSign);
  for (const JsonData& row : GetJsonData("Game35DataConfig")) {
    // The position in allTexts_ is the word number that questions use later, so the order of the
    // rows has to be kept.
    upText->SetText(allTexts_.emplace_back(GetLanguage(row["Data"].Text())));
    longest = std::max(longest, upText->PreferredWidth());
  }
  // Widths were measured at size 130. A longest word of 650 gives 130 * 316 / 650 = 63.2 on the
  // cards and 130 * 640 / 650 = 128 on the signs; short words stop at the caps of 88 and 130.
  cardSize_ = std::min(kCard, kSign * kCardRoom / longest);
  for (const auto& text : {upText, downText})
    text->SetFontSize(std::min(kSign, kSign * kSignRoom / longest));
}

void Game35Node::LoadRoundScene() {
  HOTFIX();
  for (const auto& part : {up, down}) part->SetActive(false);
  mapParent->DestroyChildren();
  allItems_.clear();
  Light(nullptr);
}

void Game35Node::RoundStart() {
  HOTFIX();
  (void)Start(Refresh());
}

// ---- A question

Routine Game35Node::Refresh() {
  // Input opens only once the cards have slid in, and startTime_ is taken there too, so showing
  // the words is no part of the question time.
  SetOpen(false);
  LoadRoundScene();
  SetTask(task);
  if (referee) referee->WillAsk();
  question_ = MakeQuestion(Row(), static_cast<int>(allTexts_.size()), Chance());
  wrongNum = 0;
  const std::vector<int>& words = question_.usingTexts;
  const auto atOnce = static_cast<size_t>(Row().AtOnce());
  // Five words in pairs come as 0 and 1, then 2 and 3, then 4 alone at middle height with the
  // lower sign hidden.
  for (size_t i = 0; i < words.size(); i += atOnce) {
    const bool isPair = atOnce == 2 && i + 1 < words.size();
    Show(*up, *upText, words[i], isPair ? 150 : 0);
    down->SetActive(isPair);
    if (isPair) Show(*down, *downText, words[i + 1], -150);
    co_await Seconds(Row().DisplayTime);
  }
  for (const auto& part : {up, down}) part->SetActive(false);
  SetTask("game35.task");
  CreatMap();
  co_await Tween::Position(*mapParent, {}, kSlide).From(Vec2{1800, 0}).With(Ease::OutCubic);
  Record().set_total(Record().total() + static_cast<int>(words.size()));
  startTime_ = Clock::Time();
  SetOpen(true);
}

void Game35Node::Show(SceneObject& sign, Text& text, int word, float height) {
  text.SetText(allTexts_[static_cast<size_t>(word)]);
  sign.SetActive(true);
  sign.SetPosition({0, height});
  Tween::Scale(sign, 1, 0.15f).From(0.85f).With(Ease::OutBack);
}

void Game35Node::CreatMap() {
  constexpr float kAcross = 404, kDown = 252, kTop = 332;
  for (const int word : question_.options) {
    auto& item = static_cast<Game35Item&>(GamePiece::Make(Game35Item::typeInfo, *mapParent));
    item.Init(allTexts_[static_cast<size_t>(word)], cardSize_, word != question_.targetText);
    const auto index = static_cast<int>(allItems_.size());
    // Cards stand two to a row, and the last of an odd number is centred. Of five, index 3 sits at
    // x 202 in the second row and index 4 at x 0 in the third.
    const bool isAlone = index % 2 == 0 && index + 1 == static_cast<int>(question_.options.size());
    item.Host().SetPosition(
        {isAlone ? 0 : kAcross * (static_cast<float>(index % 2) - 0.5f),
         mapParent->Height() / 2 - kTop - kDown * static_cast<float>(index / 2)});
    item.onTap = [this](GamePiece& piece) { OnClick(static_cast<Game35Item&>(piece)); };
    allItems_.emplace_back(&item);
  }
}

void Game35Node::Light(const SceneObject* place) {
  const Vec2 way =
      place ? light->Parent()->ToLocal(place->WorldPosition()) - light->Position() : Vec2{0, -1};
  // The quarter turn maps straight down, {0, -1}, to {1, 0}, so a place right below the lamp gives
  // the same angle as no place at all.
  const float angle = AngleOf({-way.y, way.x});
  Tween::Angles(*light, {0, 0, angle}, 0.25f).With(Ease::OutCubic);
}

// From the audience, for the one that was missing.
void Game35Node::ThrowRoses() {
  constexpr float kBegins = 0.1f, kFlight = 0.28f, kFloor = 96;
  const float below = -mapParent->Height() / 2;
  // The factor sets both place and time: the roses land at x -230, 46 and 230, and start after
  // 0.1, 0.16 and 0.2 seconds.
  for (const float way : {-1.f, 0.2f, 1.f}) {
    SceneObject& rose = Make("Game35Rose", &*mapParent);
    const Vec2 end{way * 230, below + kFloor - 14 * way};
    const float delay = kBegins + 0.05f * (way + 1);
    Tween::Position(rose, end, kFlight)
        .From(Vec2{end.x * 1.6f, below - 120})
        .With(Ease::OutBack)
        .Delay(delay);
    Tween::Angles(rose, {0, 0, 70 * way}, kFlight).From(Vec3{0, 0, -200 * way}).Delay(delay);
  }
}

// ---- Answers

void Game35Node::OnClick(Game35Item& item) {
  HOTFIX(item);
  if (item.isTried) return;
  if (!item.IsWrong) {
    Record().set_right_count(Record().right_count() + 1);
    Light(&item.Host());
    ThrowRoses();
    Right(item);
    (void)Start(Answered(true));
    return;
  }
  item.SetTried();
  // The first mistake leaves the question open for another try. The second counts all words of the
  // question as errors, lights the right card and moves on.
  if (++wrongNum < 2) return Wrong(item);
  Record().set_error_total(Record().error_total() + static_cast<int>(question_.usingTexts.size()));
  Light(&RightItem().Host());
  Wrong(item, RightItem());
  (void)Start(Answered(false));
}

Routine Game35Node::Answered(bool isRight) {
  SetOpen(false);
  co_await Seconds(isRight ? 0.5 : 0.8);
  co_await Until([this] { return Marks().IsSeen(); });
  PlayTempSound("GameExitScene");
  co_await Tween::Position(*mapParent, {-1800, 0}, kSlide).With(Ease::InCubic);
  Record().set_question_time(Record().question_time() +
                             static_cast<float>(Clock::Time() - startTime_));
  (void)Start(Refresh());
}

void Game35Node::TimeUp() {
  HOTFIX();
  // While the input is shut the cards may be gone already, and RightItem would throw.
  if (!IsOpen()) return;
  Light(&RightItem().Host());
  PointOutMissed(RightItem());
}

Game35Item& Game35Node::RightItem() const {
  for (const auto& item : allItems_)
    if (!item->IsWrong) return *item;
  throw std::runtime_error("no card is right");
}

Gesture Game35Node::Answer(bool right) {
  const float thinking = 1.2f + 0.2f * static_cast<float>(allItems_.size());
  // Comparing with IsWrong finds the right card for true and a wrong one for false; cards already
  // tried are passed over, since tapping them does nothing. Four cards take 2 seconds of thinking,
  // and five shown words give a doubt of 1.
  for (const auto& item : allItems_)
    if (item->IsWrong != right && !item->isTried) {
      Gesture tap(*item, thinking);
      tap.doubt = static_cast<float>(question_.usingTexts.size()) / 5;  // more is forgotten
      return tap;
    }
  return {};
}

}  // namespace game35
