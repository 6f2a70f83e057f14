/*
 * Builds a grid of planes once, drops it into the sky and moves it frame by frame while `IsRoll`
 * is on. The question sets colour, noses and drift. `LoadRound` has to come first, because it
 * makes the planes and measures the grid, and the falling, the drift across the edges and the
 * flight home depend on that size. The clouds run on their own in an endless loop.
 */
#include "games/game14/RollMap.h"

#include <algorithm>
#include <cmath>

#include "game/kit/ColorOf.h"
#include "game/kit/SingleGameBase.h"

namespace game14 {

EXPOSE(Actor, Pic, shadow, wake, Result, targetPoint, SetRoundState)
EXPOSE(RollMap, rows, columns, IsRoll, LoadRound, Fall, SetRoundState, PalyResult, TakeOff)
EXPOSE(Game14Ca, seconds)

namespace {
// So much larger than the sky.
constexpr float kCover = 1.2f;
}  // namespace

float AngleOf(MOVETYPE way) {
  // Degrees counterclockwise from up, in the order of `MOVETYPE`; the last is for `COUNT`.
  constexpr float kAngles[] = {0, 180, 90, -90, 0};
  return kAngles[static_cast<size_t>(way)];
}

const engine::Color& ColorOf(STATETIPS call) {
  static const engine::Color colors[] = {::ColorOf("#47E0B4"), ::ColorOf("#FFCB45"),
                                         ::ColorOf("#FF7F93"), ::ColorOf("#7CC6FF")};
  // The remainder keeps `COUNT` inside the table: 4 % 4 gives the first colour.
  return colors[static_cast<size_t>(call) % std::size(colors)];
}

// ---- A plane

void Actor::SetRoundState(const Question& question) {
  HOTFIX(question);
  Pic->SetColor(ColorOf(question.call));
  wake->SetAngle(AngleOf(question.moving));
  // The short way round.
  const float turn = std::remainder(AngleOf(question.forward) - angle_, 360.f);
  // From 180 to -90 the difference is -270, which becomes a turn of 90. The sum, 270, isn't folded
  // back, or the tween would go the long way.
  angle_ += turn;
  constexpr float kTurning = 0.3f;
  // The wake is left out, as it shows the drift and not the nose.
  for (SceneObject* part : {&Pic->Host(), shadow.Get()})
    Tween::Angles(*part, {0, 0, angle_}, kTurning);
}

Tween Actor::PalyResult() {
  constexpr float kFlash = 0.5f;
  Result->SetActive(true);
  Result->SetAngle(angle_);
  Tween::Scale(*Result, 1.5f, kFlash).From(1.f);
  return Tween::Opacity(*Result, 0, kFlash).From(1.f).Then(Bind(this, [this] {
    Result->SetActive(false);
  }));
}

void Actor::TakeOff(float distance) {
  constexpr float kSeconds = 1.1f;
  const float angle = angle_ * std::numbers::pi_v<float> / 180;
  // From now on the plane moves where it looks, so the wake follows the nose. At 90 degrees the
  // move below goes along (-1, 0), to the left.
  wake->SetAngle(angle_);
  Tween::Position(Host(), Host().Position() + Vec2{-std::sin(angle), std::cos(angle)} * distance,
                  kSeconds)
      .With(Ease::InQuad);
}

// ---- The flight

void RollMap::GenActor() {
  // Later rounds use the same planes again.
  if (!ActorList.empty()) return;
  const Vec2 size = Host().Size() * kCover;
  half_ = size * 0.5f;
  const Vec2 step{size.x / static_cast<float>(columns), size.y / static_cast<float>(rows)};
  const float plane = std::min(step.x, step.y);
  auto& game = *Host().GetAbove<SingleGameBase>();
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      SceneObject& made = game.Make("Game14Actor", &Host());
      auto* actor = made.Get<Actor>();
      // The middle of its cell, counted from the centre of the sky, with row 0 on top. With six
      // columns 120 wide, column 0 stands at 60 - 360 = -300.
      actor->targetPoint = {
          (static_cast<float>(column) + 0.5f) * step.x - half_.x,
          half_.y - (static_cast<float>(row) + 0.5f) * step.y - (column % 2 ? plane / 2 : 0)};
      made.SetScale(plane / made.Width());
      ActorList.emplace_back(actor);
    }
}

void RollMap::LoadRound() {
  HOTFIX();
  GenActor();
  IsRoll = false;
  // All are lifted by the height of the grid, so they keep their pattern while falling.
  for (const auto& actor : ActorList)
    actor->Host().SetPosition({actor->targetPoint.x, actor->targetPoint.y + 2 * half_.y});
}

Tween RollMap::Fall() {
  HOTFIX_RESULT();
  constexpr float kFalling = 1;
  Tween last;
  for (const auto& actor : ActorList)
    last = Tween::Position(actor->Host(), actor->targetPoint, kFalling).With(Ease::OutCubic);
  // All falls start together and take equally long, so waiting for the last one waits for the
  // flight.
  return last;
}

void RollMap::SetRoundState(const Question& question, float speed) {
  HOTFIX(question, speed);
  for (const auto& actor : ActorList) {
    actor->SetRoundState(question);
    actor->wake->SetActive(speed > 0);
  }
  drift_ = ConvertMoveType(question.moving) * speed;
}

Tween RollMap::PalyResult() {
  HOTFIX_RESULT();
  Tween last;
  for (const auto& actor : ActorList) last = actor->PalyResult();
  return last;
}

void RollMap::TakeOff() {
  HOTFIX();
  IsRoll = false;
  // The longer side of the grid, enough to leave the sky from any place.
  for (const auto& actor : ActorList) actor->TakeOff(2 * std::max(half_.x, half_.y));
}

void RollMap::OnFrame() {
  if (!IsRoll) return;
  const Vec2 step = drift_ * Clock::Delta();
  const auto inside = [](float at, float half) {
    // Shifts by the whole size of the grid, which keeps the gaps between planes: with a half of
    // 360, 365 becomes -355. It shifts once, so a step has to be shorter than the grid.
    return at > half ? at - 2 * half : at < -half ? at + 2 * half : at;
  };
  for (const auto& actor : ActorList) {
    const Vec2 at = actor->Host().Position() + step;
    actor->Host().SetPosition({inside(at.x, half_.x), inside(at.y, half_.y)});
  }
}

// ---- The clouds

void Game14Ca::OnStart() { (void)Start(Drift()); }

// The first time from where it stands.
Routine Game14Ca::Drift() {
  const float y = Host().Position().y;
  const float end = (Host().Parent()->Width() + Host().Width()) / 2;
  while (true) {
    // The share of the trip that is left keeps the speed even. A sky of 800 and a cloud of 200
    // make `end` 500; from 0 that is half the trip, so 10 of 20 seconds.
    const float left = (end - Host().Position().x) / (2 * end);
    co_await Tween::Position(Host(), {end, y}, seconds * left);
    Host().SetPosition({-end, y});
  }
}

}  // namespace game14
