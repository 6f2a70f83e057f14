/*
 * Moves one swimmer and draws it: swimmer_ holds place, goal and angle, and Turn puts them on the
 * scene objects each frame. Show sets all this up and has to come first. The tweens in Refuse and
 * Loop change only turned_, which Turn adds to the angle, so the way it swims stays untouched. Hit
 * takes back what Game12Node added to coming.
 */
#include "games/game12/Game12Fish.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "games/game12/Game12Node.h"

namespace game12 {

EXPOSE(Game12Fish, go, tail, Head, shade, Pic, tailPic, isTarget, IsHit, coming, Hit, Show, Refuse)

namespace {
constexpr float kMouth = 92;  // from the middle
constexpr Vec2 kShade{14, -34};
// The tail goes to and fro with the way, and by itself when there is something to eat.
constexpr float kWagAngle = 14, kWagWay = 55, kWagSeconds = 0.07f, kHurry = 0.45f;
}  // namespace

void Game12Fish::Show(const Game12FishModel& model) {
  HOTFIX(model);
  isTarget = model.isTarget;
  for (auto* image : {&*Pic, shade->Get<Image>()})
    image->SetSprite(Game().GetSpriteByDefaultAB(model.sprite));
  Pic->SetNativeSize();
  shade->SetSize(Pic->Host().Size());
  tailPic->SetSprite(Game().GetSpriteByDefaultAB(model.sprite + "_tail"));
  go->SetScale(model.scale);
  shade->SetScale(model.scale);
  swimmer_.place = model.place;
  Aim();
  swimmer_.angle = Random::Main().Range(0.f, 360.f);
  Turn();
}

void Game12Fish::OnFrame() {
  auto& game = static_cast<Game12Node&>(Game());
  // wagging_ counts half swings, so haste adds about 14 a second, even while isStill holds the
  // fish in place.
  if (Clock::Time() < hurriesUntil_) wagging_ += Clock::Delta() / kWagSeconds;
  if (!game.isStill) {
    if (!Swim(swimmer_, Clock::Delta(), game.Row())) Aim();
    wagging_ += game.Row().MoveSpeed * Clock::Delta() / kWagWay;
  }
  Turn();
}

void Game12Fish::Aim() {
  auto& game = static_cast<Game12Node&>(Game());
  // It leaves itself out: at distance zero from itself, it would find every goal equally bad.
  std::vector<Swimmer> others;
  for (const Game12Fish* fish : game.ActorNode->All<Game12Fish>())
    if (fish != this) others.push_back(fish->swimmer_);
  swimmer_.goal = SearchTarget(swimmer_, others, game.LimitArea(), Random::Main());
}

void Game12Fish::OnPointer(PointerEvent& event) {
  // Has to be stored before the base class goes on, as Tap measures from this point.
  if (event.kind == kPress) finger = event.position;
  GamePiece::OnPointer(event);
}

void Game12Fish::Turn() {
  Host().SetPosition(swimmer_.place);
  go->SetAngle(swimmer_.angle + turned_);
  shade->SetAngle(swimmer_.angle);
  shade->SetPosition(kShade);
  tail->SetAngle(kWagAngle * std::sin(wagging_ * std::numbers::pi_v<float>));
  // Needs the new angle of go, or the mouth and the badge on it would lag behind the turn.
  Head->SetWorldPosition(go->ToWorld({0, kMouth}));
  if (badge) badge->SetWorldPosition(Head->WorldPosition());
}

// Three full swings that die away: at a twelfth of the time it is 16 * 11/12, about 14.7 degrees,
// and at both ends zero.
void Game12Fish::Refuse() {
  HOTFIX();
  constexpr float kSeconds = 0.5f, kFarthest = 16, kTimes = 3;
  Tween::Number(0, 1, kSeconds, Bind(this, [this](float part) {
                  turned_ = kFarthest * (1 - part) *
                            std::sin(2 * kTimes * part * std::numbers::pi_v<float>);
                }));
}

Routine Game12Fish::Loop(float delay, float pitch) {
  constexpr float kSeconds = 0.5f;
  co_await Seconds(delay);
  Game().PlayTempSound("ShootRight", pitch);
  hurriesUntil_ = Clock::Time() + kSeconds;
  // It may stay at 360 afterwards, which looks the same as 0.
  Tween::Number(0, 360, kSeconds, Bind(this, [this](float angle) { turned_ = angle; }))
      .With(Ease::InOutQuad);
}

bool Game12Fish::Hit() {
  HOTFIX_RESULT();
  --coming;
  const Vec2 scale = go->Scale();
  if (!IsHit) {
    // It snaps and wags.
    hurriesUntil_ = Clock::Time() + kHurry;
    Tween::Scale(*go, scale * 1.14f, 0.07f).Then(Tween::Scale(*go, scale, 0.16f));
  } else {
    Tween::Scale(*go, {scale.x * 0.86f, scale.y}, 0.07f).Then(Tween::Scale(*go, scale, 0.2f));
  }
  return !std::exchange(IsHit, true);
}

}  // namespace game12
