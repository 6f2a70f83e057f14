/*
 * Asks for one thing after another: CreateNewItem draws an entry of lockers.items as center_ and
 * shows a copy of it, and Operation checks the tapped side against the locker that holds it.
 * items_ runs parallel to lockers.items, so one index serves both. Meanwhile Trade counts down and
 * lets ExchangeElement move and recolour things. Answers and trades can overlap; each raises
 * resting_ while it lasts, and input opens again when the counter is back at 0.
 */
#include "games/game3/Game3Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/GameResult.h"

namespace game3 {

EXPOSE(Game3Node, leftGroup, rightGroup, btnLeft, btnRight, things, bag0, bag1, bag2, game3Timer,
       centerItem, Operation, ExchangeElement)

namespace {
// Seconds. A right answer closes the input for kOpening only, so the next one can come while the
// last thing still flies.
constexpr float kFlying = 0.25f, kTrading = 0.4f, kOpening = 0.15f, kWrongStands = 0.6f;
// Of the tile that is asked for.
constexpr float kLarge = 1.15f;
constexpr Vec2 kCenter{0, -262};
// The bags on the belt, from its upper end; the last one is opened.
constexpr float kBags[] = {276, 139, 2}, kBagStep = 137, kBagGrowth = 0.08f;
}  // namespace

// No locker ever holds more than three of five things.
bool Game3Node::IsRoomy() const { return lockers.items.size() <= 5; }

float Game3Node::Small() const { return IsRoomy() ? 1.15f : 0.9f; }

Vec2 Game3Node::PlaceOf(bool isLeft, int slot) const {
  constexpr float kMiddle = 286, kAside = 78, kTop = 142, kRow = 204;
  const int columns = IsRoomy() ? 1 : 2;
  const float aside = columns == 1 ? 0 : slot % 2 ? kAside : -kAside;
  // With one column, slot 1 on the left is at -286, -62. With two, slot 3 on the right is at 364,
  // -62, as 3 / 2 gives row 1.
  return {(isLeft ? -kMiddle : kMiddle) + aside, kTop - kRow * static_cast<float>(slot / columns)};
}

void Game3Node::InitGameDataAndPnl() {
  HOTFIX();
  btnLeft->onTap = [this](GamePiece&) { Operation(true); };
  btnRight->onTap = [this](GamePiece&) { Operation(false); };
}

void Game3Node::LoadRoundScene() {
  HOTFIX();
  resting_ = 0;
  things->DestroyChildren();
  main->SetOpacity(0);  // nobody answers in mind before the clock runs
  items_.clear();
  lockers = FillLockers(Row(), Chance());
  for (int i = 0; i < static_cast<int>(lockers.items.size()); ++i) items_.emplace_back(&Add(i));
  Arrange(0);
  CreateNewItem();
  const int first = Row().exchangeTimeRange[0];
  game3Timer->Host().SetActive(first > 0);
  game3Timer->Show(first);
}

void Game3Node::TimeUp() {
  HOTFIX();
  if (IsOpen()) PointOutMissed(Twin());
}

void Game3Node::RoundStart() {
  HOTFIX();
  SetOpen(resting_ == 0);  // in the tutorial things may still be changing lockers
  (void)Start(Trade());
}

// ---- Things

Game3Item& Game3Node::Add(int item) {
  auto& thing = *Make("Game3Item", &*things).Get<Game3Item>();
  thing.Show(lockers.items[static_cast<size_t>(item)], lockers.ColorNumber(item));
  thing.Host().SetScale({Small(), Small()});
  return thing;
}

void Game3Node::Arrange(float seconds) {
  for (const bool isLeft : {true, false}) {
    int slot = 0;
    for (const int item : isLeft ? lockers.left : lockers.right) {
      SceneObject& thing = items_[static_cast<size_t>(item)]->Host();
      const Vec2 place = PlaceOf(isLeft, slot++);
      if (seconds > 0)
        Tween::Position(thing, place, seconds).With(Ease::OutQuad);
      else
        thing.SetPosition(place);
    }
  }
}

void Game3Node::CreateNewItem() {
  if (referee) referee->WillAsk();
  center_ = Chance().Range(0, static_cast<int>(items_.size()));
  centerItem = &Add(center_);
  SceneObject& thing = centerItem->Host();
  Tween::Position(thing, kCenter, kOpening).From(Vec2{0, kBags[2]}).With(Ease::OutQuad);
  Tween::Scale(thing, kLarge, kOpening).From(0.4f).With(Ease::OutBack);
  // Each bag takes the place of the one before it.
  int i = 0;
  for (const auto& bag : {bag0, bag1, bag2}) {
    // The scales are 0.8, 0.88 and 0.96. The last bag thus starts at 139 with 0.88, just where and
    // how bag1 ends.
    const float scale = 0.8f + kBagGrowth * static_cast<float>(i);
    Tween::Position(*bag, {0, kBags[i]}, kOpening).From(Vec2{0, kBags[i] + kBagStep});
    Tween::Scale(*bag, scale, kOpening).From(scale - kBagGrowth);
    ++i;
  }
  Tween::Opacity(*bag0, 1, kOpening).From(0.f);
}

// Also when that is just changing its place.
void Game3Node::FlyToTwin() {
  // Held here, because the caller has CreateNewItem set centerItem to the next thing while this
  // one still flies.
  const Ref<SceneObject> thing = &centerItem->Host(), twin = &Twin().Host();
  Tween::Scale(*thing, Small(), kFlying);
  Tween::Number(0, 1, kFlying,
                Bind(&*thing,
                     [thing, twin, from = kCenter](float part) {
                       // The twin's place is read anew at each step, so the flight ends on it even
                       // if a trade moves it. Half way to a twin at 286, 142 the thing is at 143,
                       // -60.
                       if (twin) thing->SetPosition(from + (twin->Position() - from) * part);
                     }))
      .Then(Bind(&*thing, [thing] { thing->Destroy(); }));
}

// ---- Answers

void Game3Node::Operation(bool isLeftGroup) {
  HOTFIX(isLeftGroup);
  wire::Game3DepthData& record = Record();
  if (lockers.IsLeft(center_) != isLeftGroup) {
    record.set_wrong_count(record.wrong_count() + 1);
    Wrong(isLeftGroup ? *leftGroup : *rightGroup, Twin());
    (void)Start(DropWrong());
    return;
  }
  record.set_right_count(record.right_count() + 1);
  Twin().Host().SetScale({Small(), Small()});  // it may still swell from the last answer
  Right(Twin());
  FlyToTwin();
  Twin().Host().SetLast();  // what comes flying doesn't hide its mark
  CreateNewItem();
  (void)Start(Rest(kOpening));
}

Routine Game3Node::DropWrong() {
  ++resting_;
  SetOpen(false);
  centerItem->ShowWrong();
  co_await Seconds(kWrongStands);
  // Learners read the hint first.
  if (!currentGamePage) co_await Until([this] { return Marks().IsSeen(); });
  Marks().LoadRound();  // they would seem to answer for the next thing
  centerItem->Host().Destroy();
  CreateNewItem();
  // Rest raises the counter again and reopens only at 0; without this step the input would stay
  // closed.
  --resting_;
  (void)Start(Rest(kOpening));
}

Routine Game3Node::Rest(float seconds) {
  ++resting_;
  SetOpen(false);
  co_await Seconds(seconds);
  // If a trade of 0.4 seconds begins together with the 0.6 of a wrong answer, its rest ends at 1
  // and leaves the input closed.
  if (--resting_ == 0) SetOpen(true);
}

void Game3Node::HelpResponse() {
  HOTFIX();
  (void)Start(Help());
}

Routine Game3Node::Help() {
  for (int i = 0; i < Row().helpAutoDisposeCount; ++i) {
    // Trades and wrong answers close the input, and help waits for them. It goes on after 0.1
    // seconds, less than a flight takes, so several things can be in the air at once.
    co_await Until([this] { return IsOpen(); });
    RightAction();
    FlyToTwin();
    CreateNewItem();
    co_await Seconds(0.1);
  }
}

Gesture Game3Node::Answer(bool right) {
  return {lockers.IsLeft(center_) == right ? *btnLeft : *btnRight,
          0.6f + 0.05f * static_cast<float>(items_.size())};
}

float Game3Node::GetDepthEvalEfficency() {
  HOTFIX_RESULT();
  return RightAnswersBySecond() * 87;
}

// ---- Trades

Routine Game3Node::Trade() {
  // A period of 0 or less, at the start or from PeriodAfter, ends the trades.
  for (int period = Row().exchangeTimeRange[0]; period > 0; period = Row().PeriodAfter(period)) {
    co_await RunOut(period);
    ExchangeElement();
  }
}

Routine Game3Node::RunOut(int seconds) {
  for (; seconds > 0; --seconds) {
    game3Timer->Show(seconds);
    co_await Seconds(1);
  }
}

void Game3Node::ExchangeElement() {
  HOTFIX();
  const float seconds = currentGamePage ? kTrading : kShownTrade;
  (void)Start(Rest(seconds));
  PlayTempSound("GameExitScene");
  // Exchange changes lockers.items, and the comparison below needs the old state to tell
  // recoloured things from those that look as before.
  const std::vector<Game3ItemModel> before = lockers.items;
  bool isAnyNew = false;
  for (const int item : lockers.Exchange(Row().colorProbability, Chance())) {
    const Game3ItemModel& model = lockers.items[static_cast<size_t>(item)];
    if (model == before[static_cast<size_t>(item)]) continue;
    isAnyNew = true;
    const int number = lockers.ColorNumber(item);
    Game3Item& thing = *items_[static_cast<size_t>(item)];
    thing.ChangeColor(model, number, seconds);
    // The eye has to find it among all that moves.
    constexpr float kSwollen = 1.3f;
    thing.Host().SetLast();
    // Growing takes half of seconds and shrinking the whole, so 0.4 makes 0.6 in all, which
    // outlasts the Rest above.
    Tween::Scale(thing.Host(), kSwollen, seconds / 2)
        .Then(Tween::Scale(thing.Host(), Small(), seconds));
    // The thing asked for must keep the look of its twin in the locker.
    if (item == center_) centerItem->ChangeColor(model, number, seconds);
  }
  Arrange(seconds);
  if (isAnyNew) Marks().ShowNews(GetLanguage("game3.colour"), "shuffle");
}

}  // namespace game3
