/*
 * Runs a round of feeding fish. LoadRoundScene fills the water and the turret, RoundStart sets the
 * loading going, and then a touch goes from Tap through Shoot and Fly to SetResult, which writes
 * the record and reports right or wrong. While a shrimp flies it is counted in the fish's coming,
 * and after the first arrival IsHit stays set; Answer needs both. When the round is left,
 * PlaySceneAnimation shows who is still hungry, or lets the fed ones celebrate.
 */
#include "games/game12/Game12Node.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"

namespace game12 {

EXPOSE(Game12Node, ActorNode, BulletNode, badges, Turret, isStill, Shoot, OnHelp, Tap)

namespace {
constexpr float kLength = 200;   // of a fish
constexpr float kRoomFor = 6;    // of full size; more of them are smaller
constexpr float kFlight = 1000;  // units a second
constexpr float kBetweenBubbles = 70;
}  // namespace

// ---- The school

Vec2 Game12Node::LimitArea() const {
  // Keeps middles 100 units from each edge: water of 1200 by 800 gives 500 by 300.
  return (ActorNode->Host().Size() - Vec2{kLength, kLength}) * 0.5f;
}

void Game12Node::LoadRoundScene() {
  HOTFIX();
  ActorNode->Clear();
  badges->DestroyChildren();
  BulletNode->DestroyChildren();
  // PlaySceneAnimation faded it to zero at the end of the round before.
  BulletNode->SetOpacity(1);
  School fish = Row().GenTarget, others = Row().GenInterferon;
  const int count = fish.count + others.count;
  // Area grows with the square of the scale, so twelve fish get sqrt(6 / 12), about 0.71, and
  // cover as much as six. Six or fewer keep their size.
  for (School* school : {&fish, &others})
    school->scale *= std::min(1.f, std::sqrt(kRoomFor / static_cast<float>(count)));
  // Comes after the shrinking, since the distance asked for follows the final scale.
  std::vector<Vec2> places = Spread(count, kLength * fish.scale, LimitArea(), Chance());
  Generate(others, false, places);
  Generate(fish, true, places);
  Turret->SetPerporty(Row().CDTime, fish.count);
}

void Game12Node::Generate(const School& school, bool isTarget, std::vector<Vec2>& places) {
  // Has to precede the search: an empty school may carry the actor "-1", for which no row is
  // needed.
  if (school.count < 1) return;
  const JsonData row = GetJsonData("Game12ActorConfig").FindRow("ActorId", school.actor);
  if (!row) throw std::runtime_error("nobody is called " + school.actor);
  for (int i = 0; i < school.count; ++i) {
    ActorNode->Add(Game12FishModel{row["IdelFrame"].Text(), school.scale, places.back(), isTarget},
                   &Game12Node::Tap);
    places.pop_back();
  }
}

void Game12Node::RoundStart() {
  HOTFIX();
  (void)Start(Turret->LoadBullet());
}

// ---- Shrimps

void Game12Node::Tap(Game12Fish& touched) {
  HOTFIX(touched);
  // Fed fish stay in the list, for feeding one twice is the mistake to be made. Without any target
  // there would be no nearest one to take; Fault asks for at least two.
  auto fish = ActorNode->All<Game12Fish>();
  std::erase_if(fish, [](const Game12Fish* each) { return !each->isTarget; });
  const auto away = [&](const Game12Fish* each) {
    return Distance(each->Host().WorldPosition(), touched.finger);
  };
  Game12Fish* nearest = *std::ranges::min_element(fish, {}, away);
  // Others may swim in front.
  isRefused = !touched.isTarget && away(nearest) > kLength / 2;
  if (!isRefused) return Shoot(*nearest);
  touched.Refuse();
  PlayTempSound("GameCantClick");
  GiveHint();
}

void Game12Node::Shoot(Game12Fish& fish) {
  HOTFIX(fish);
  const Vec2 muzzle = Turret->MuzzlePoint->WorldPosition();
  // Has to be asked before Turret->Shoot, which clears the ready flag: afterwards IsLoading would
  // be true for a good shot too.
  isEarly = Turret->IsLoading() && !hasErred_;
  if (!Turret->Shoot()) {
    PlayTempSound("GameCantClick");
    if (isEarly) GiveHint();
    return;
  }
  PlayTempSound("Shoot");
  hasErred_ = false;
  // Counted from the start of the flight, so that Answer doesn't take this fish for a hungry one.
  ++fish.coming;
  SceneObject& shrimp = Make("Game12Bullte", &*BulletNode);
  shrimp.SetWorldPosition(muzzle);
  (void)Start(Fly(&fish, &shrimp));
}

void Game12Node::OnHelp() {
  HOTFIX();
  for (Game12Fish* fish : ActorNode->All<Game12Fish>())
    if (fish->isTarget && !fish->IsHit) return Shoot(*fish);
}

// After the fish, wherever it swims.
Routine Game12Node::Fly(Ref<Game12Fish> fish, Ref<SceneObject> shrimp) {
  const float whole = Distance(shrimp->WorldPosition(), fish->Head->WorldPosition());
  float sinceBubble = 0;
  while (fish && shrimp) {
    const Vec2 way = fish->Head->WorldPosition() - shrimp->WorldPosition();
    const float step = kFlight * Clock::Delta(), left = way.Length();
    // Leaves before the divisions below, so neither left nor whole can be zero there.
    if (left <= step) break;
    // It dives as it gets nearer.
    shrimp->SetScale(0.45f + 0.55f * std::min(left / whole, 1.f));
    shrimp->SetWorldPosition(shrimp->WorldPosition() + way * (step / left));
    sinceBubble += step;
    // At 60 frames a second a step is about 17 units, so every fifth frame leaves a bubble.
    if (sinceBubble >= kBetweenBubbles) {
      sinceBubble = 0;
      SceneObject& bubble = Make("Game12Bubble", &*BulletNode);
      bubble.SetFirst();
      bubble.SetWorldPosition(shrimp->WorldPosition());
      Tween::Opacity(bubble, 0, 0.5f).Then(Bind(&bubble, [gone = Ref<SceneObject>(&bubble)] {
        gone->Destroy();
      }));
    }
    co_await NextFrame();
  }
  if (shrimp) shrimp->Destroy();
  if (fish) SetResult(*fish, fish->Hit());
}

void Game12Node::SetResult(Game12Fish& fish, bool isRight) {
  auto& record = Record();
  if (isRight) {
    record.set_right_count(record.right_count() + 1);
    PlayTempSound("ShootRight");
    RightAction();
  } else {
    record.set_wrong_count(record.wrong_count() + 1);
    isRefused = isEarly = false;  // that was before
    hasErred_ = true;
    // It spits the shrimp out.
    SceneObject& shrimp = Make("Game12Bullte", &*BulletNode);
    shrimp.SetWorldPosition(fish.Head->WorldPosition());
    // From the middle to the mouth and on, so the shrimp flies out where the fish is looking.
    const Vec2 away = (fish.Head->WorldPosition() - fish.go->WorldPosition()) * 1.3f;
    Tween::Position(shrimp, shrimp.Position() + away, 0.35f).With(Ease::OutQuad);
    Tween::Opacity(shrimp, 0, 0.25f)
        .Delay(0.3f)
        .Then(Bind(&shrimp, [gone = Ref<SceneObject>(&shrimp)] { gone->Destroy(); }));
    WrongAction();
  }
  // One badge for each fish, made at its first result and used again for later ones; Turn carries
  // it along.
  if (!fish.badge) fish.badge = SceneObject::Create("badge", &*badges);
  fish.badge->SetWorldPosition(fish.Head->WorldPosition());
  Marks().ShowBadge(*fish.badge, isRight, SingleGamePlayerManager::GetSelfPlayer().Run());
}

bool Game12Node::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  // A mistake ends the round at once without a page or in unlimited mode. Otherwise the base class
  // decides.
  const bool beginsAnew = !currentGamePage || Model().IsUnlimitMode();
  return (!isRightAction && beginsAnew) || SingleGameBase::IsRoundOver(isRightAction);
}

// Who is still hungry thinks of it.
Routine Game12Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    Tween::Opacity(*BulletNode, 0, 0.2f);  // shrimps that were still on their way
    bool isAnyHungry = false;
    for (Game12Fish* fish : ActorNode->All<Game12Fish>()) {
      if (!fish->isTarget || fish->IsHit) continue;
      isAnyHungry = true;
      SceneObject& thought = Make("Game12Hungry", &fish->Host());
      // Near the right edge there is only room on the other side.
      constexpr float kEdge = 360;
      // A factor of -1 mirrors both the place of the thought and its picture.
      const Vec2 side{fish->Host().Position().x < kEdge ? 1.f : -1.f, 1};
      thought.SetPosition(thought.Position() * side);
      Tween::Scale(thought, side, 0.2f).From(0.f).With(Ease::OutBack);
    }
    co_await Seconds(isAnyHungry ? 1.2f : Celebrate());
  }
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// All have had enough: one after the other swims a loop, each a note higher.
float Game12Node::Celebrate() {
  constexpr float kFirst = 0.3f, kApart = 0.09f, kHigher = 0.12f, kLast = 0.6f;
  float delay = kFirst, pitch = 1;
  for (Game12Fish* fish : ActorNode->All<Game12Fish>()) {
    if (!fish->isTarget) continue;
    (void)fish->Start(fish->Loop(delay, pitch));
    delay += kApart;
    pitch += kHigher;
  }
  // For five fish this is 0.3 + 5 * 0.09 + 0.6 = 1.35 seconds. The last one starts at 0.66 and has
  // finished its loop at 1.16, before the scene goes on.
  return delay + kLast;
}

// ---- What a finger would do

Gesture Game12Node::Answer(bool right) {
  const auto wait = [this](auto until) {
    return Gesture::Wait(*this, [this, until] { return until() || !IsOpen(); });
  };
  // Also stops waiting when IsOpen turns false, for then the turret may never get ready.
  if (!Turret->IsReady()) return wait([this] { return Turret->IsReady(); });
  const auto all = ActorNode->All<Game12Fish>();
  const auto isMeant = [](const Game12Fish& fish, bool isHungry) {
    // A fish with a shrimp on its way counts as fed, since another would be one too many.
    return fish.isTarget && (!fish.IsHit && fish.coming == 0) == isHungry;
  };
  // At the first shrimp there is no mistake to be made.
  const bool isHungry =
      right || std::ranges::none_of(all, [&](auto* fish) { return isMeant(*fish, false); });
  // The loading time already keeps shots apart: 0.4 seconds of it leave 0.7 here, and one second
  // or more leaves 0.1.
  constexpr float kLeast = 1.1f;
  for (Game12Fish* fish : all)
    if (isMeant(*fish, isHungry)) return {*fish, std::max(kLeast - Row().CDTime, 0.1f)};
  return {};
}

}  // namespace game12
