/*
 * Lays out weight plates for a target, adds up the tapped ones and ends the question once the
 * target is met or can't be met any more. LoadRoundScene draws the plates and the target, and Tap
 * then moves numberSum towards currentTargetNum. Completing finds a smallest set of the remaining
 * plates for the difference between the two, and judging a tap, the hints and Answer build on it.
 * That works only while numberSum and the isDisable flags change together.
 */
#include "games/game17/Game17Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/Draws.h"
#include "game/kit/GameResult.h"

namespace game17 {

EXPOSE(Game17Node, board, bar, loaded, targetNumTxt, numberSum, currentTargetNum, Tap)

void Game17Node::InitGameDataAndPnl() {
  HOTFIX();
  // Kept before Lift moves the bar, since Lift brings it back to this offset.
  rack_ = bar->Host().Offset();
}

void Game17Node::LoadRoundScene() {
  HOTFIX();
  // Lift puts its plates here, so those of the last question go first.
  loaded->DestroyChildren();
  const GameMapModel& map = board->SetMap(Row().mapConfigId);
  const Game17Group group = MakeGroup(Row(), Chance());
  std::vector<Game17ItemModel> models(static_cast<size_t>(map.mapRow * map.mapColumn));
  // Each plate needs a place of its own, so this comes before the draw.
  if (group.plates.size() > models.size()) throw std::runtime_error("more plates than places");
  const auto places =
      DrawNumbers(static_cast<int>(models.size()), static_cast<int>(group.plates.size()), Chance());
  for (size_t i = 0; i < places.size(); ++i)
    models[static_cast<size_t>(places[i])] = {group.plates[i], Chance().Range(0, kColors)};
  board->Fill(models, &Game17Node::Tap);
  numberSum = 0;
  currentTargetNum = group.target;
  targetNumTxt->SetText(std::to_string(group.target));
  Record().set_total(static_cast<int>(group.plates.size()));
}

Routine Game17Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (isEnter) {
    constexpr float kApart = 0.06f;
    PlayTempSound("GameExitScene");
    Tween::Scale(targetNumTxt->Host(), 1, 0.2f).From(0.5f).With(Ease::OutBack);
    // The loop adds before it passes the value on: the first plate falls after 0.16 s, the next
    // after 0.22 s.
    float delay = 0.1f;
    for (const auto& item : Left()) item->Drop(delay += kApart);
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

std::vector<Ref<Game17Item>> Game17Node::Left() const {
  std::vector<Ref<Game17Item>> left;
  for (Game17Item& item : board->All<Game17Item>())
    if (item.num && !item.isDisable) left.emplace_back(&item);
  return left;
}

std::vector<Ref<Game17Item>> Game17Node::Completing() const {
  const auto left = Left();
  std::vector<int> plates;
  for (const auto& item : left) plates.push_back(item->num);
  std::vector<Ref<Game17Item>> found;
  // FindSum answers with positions in plates, which was filled in the order of left, so they fit
  // both.
  for (const int i : FindSum(plates, currentTargetNum - numberSum))
    found.push_back(left[static_cast<size_t>(i)]);
  return found;
}

void Game17Node::Tap(Game17Item& item) {
  HOTFIX(item);
  // One that still falls can't be taken yet.
  if (!item.num || item.isDisable || item.foot->Opacity() < 1) return;
  // Taken before the sum changes: after a wrong tap these are the plates to point out.
  const auto before = Completing();
  numberSum += item.num;
  item.isDisable = true;
  // Must be asked first: with nothing missing, Completing finds nothing and the tap would count as
  // wrong. With a target of 10 and plates 2, 3, 5 and 9, a tap on 5 leaves 2 + 3, but 9 leaves 1,
  // which no plate makes up.
  if (numberSum == currentTargetNum) {
    Record().set_right_count(Record().right_count() + 1);
    PlayTempSound("GameClickRight");
    Right(item);
    Lift();
    NextQuestion();
  } else if (!Completing().empty()) {
    PlayTempSound("GameClick");
    item.Take();
  } else {
    Record().set_wrong_count(Record().wrong_count() + 1);
    Wrong(item);
    for (const auto& right : before)
      if (right != &item) Marks().PointOut(right->Host());
    NextQuestion();
  }
}

// The plates fly onto the bar, one to each side in turn, and up it goes.
void Game17Node::Lift() {
  constexpr float kFlight = 0.2f, kHigh = 40, kOuter = 382, kApart = 28;
  int count = 0;
  for (Game17Item& item : board->All<Game17Item>()) {
    if (!item.isDisable) continue;
    SceneObject* plate = SceneObject::Create("plate", &*loaded);
    plate->SetSize({150, 150});
    auto* image = plate->Add<Image>();
    image->SetRadius(75);
    image->SetColor(item.Pic->GetColor());
    plate->SetWorldPosition(item.Host().WorldPosition());
    // The places run -382, 382, -410, 410, so each pair lies further out.
    const float side = count % 2 ? 1.f : -1.f;
    Tween::Position(*plate, {side * (kOuter + kApart * static_cast<float>(count / 2)), 0}, kFlight)
        .With(Ease::InOutQuad);
    Tween::Scale(*plate, Vec2{0.16f, 0.72f}, kFlight).With(Ease::InQuad);  // seen from the side
    ++count;
  }
  SceneObject& lifted = bar->Host();
  // The delay lets the plates land first.
  Tween::Offset(lifted, rack_ + Vec2{0, kHigh}, 0.14f)
      .Delay(kFlight)
      .With(Ease::OutQuad)
      .Then(Tween::Offset(lifted, rack_, 0.16f).With(Ease::InQuad));
}

void Game17Node::TimeUp() {
  HOTFIX();
  if (!IsOpen()) return;
  for (const auto& item : Completing()) PointOutMissed(*item);
}

void Game17Node::HelpResponse() {
  HOTFIX();
  if (!IsOpen()) return;
  for (const auto& item : Completing()) Marks().PointOut(item->Host());
}

Gesture Game17Node::Answer(bool right) {
  // With 8 plates left and 3 wanted, the first tap takes 0.4 * 8 * 2 = 6.4 s.
  constexpr float kPlate = 0.4f, kTap = 0.5f;
  const auto wanted = Completing();
  const auto left = Left();
  if (wanted.empty()) return Gesture::Wait(*this, [this] { return IsOpen(); });
  // Who has found the sum only has to tap the rest of it.
  const float thinking =
      numberSum ? kTap
                : kPlate * static_cast<float>(left.size()) * static_cast<float>(wanted.size() - 1);
  if (!right)
    for (const auto& item : left) {
      std::vector<int> others;
      for (const auto& other : left)
        if (other != item) others.push_back(other->num);
      // Zero would meet the target, so that plate is no wrong answer. When each plate still works
      // out, the loop falls through to a right one.
      const int missing = currentTargetNum - numberSum - item->num;
      if (missing && FindSum(others, missing).empty()) return {*item, thinking};
    }
  return {*wanted.front(), thinking};
}

}  // namespace game17
