/*
 * Moves a drawn finger in two ways. The `Play` methods chain the template's animations through
 * their end actions: down, for a drag the move, up, and then `SinglePlayEnd`, which repeats or
 * calls back. `Show` is a routine that plays a game's gesture once with tweens, follows the pieces
 * while they move, and keeps in `pressed_` the one under the finger. Both ways move the same host
 * object.
 */
#include "game/teaching/FingerTeaching.h"

#include <cmath>
#include <numbers>

#include "engine/motion/Tween.h"
#include "ui/CommonAnimation.h"

EXPOSE(FingerTeaching, fingerMoveAnim, fingerState, fingerDownAnim, fingerUpAnim, ring, hand,
       playTime, curPlayTime, callBack, curFingetType, Init, (PlayDown, Action),
       (PlayDown, Vec3, Action), (PlayUp, Action), (PlayUp, Vec3, Action), PlayMove,
       (PlayClick, int, Action), (PlayClick, Vec3, int, Action), PlayDrag, SinglePlayEnd, Hide)

namespace {

constexpr float kPressing = 0.15f;
constexpr Vec2 kFrom{110, -150};  // comes from there, seen from what it touches
constexpr float kStep = 72;       // between two dots on its way
// The hand's outline, seen from the fingertip, with a little air.
constexpr Vec2 kOutline[] = {{0, 20},     {-40, -20},  {-65, -185}, {100, -395},
                             {285, -345}, {230, -105}, {40, 0}};

Vec2 Flat(Vec3 place) { return {place.x, place.y}; }

void Call(const Action& action) {
  if (action) action();
}

}  // namespace

void FingerTeaching::Init() {
  HOTFIX();
  if (!fingerMoveAnim) fingerMoveAnim = Get<CommonAnimation>();
  // Animations set in the template win. Otherwise the first two below `fingerState` serve, in the
  // order down, up; with fewer than two, nothing is filled in.
  if (!fingerState || (fingerDownAnim && fingerUpAnim)) return;
  const auto animations = fingerState->GetAllBelow<CommonAnimation>();
  if (animations.size() < 2) return;
  if (!fingerDownAnim) fingerDownAnim = animations[0];
  if (!fingerUpAnim) fingerUpAnim = animations[1];
}

void FingerTeaching::Begin(CommonAnimation& animation, Action end) {
  animation.scaleEndAction = std::move(end);
  animation.Play();
}

void FingerTeaching::PlayDown(Action action) {
  HOTFIX(action);
  SetActive(true);  // its first time finds the animations
  Begin(*fingerDownAnim, std::move(action));
}

void FingerTeaching::PlayUp(Action action) {
  HOTFIX(action);
  SetActive(true);
  Begin(*fingerUpAnim, std::move(action));
}

void FingerTeaching::PlayDown(Vec3 position, Action action) {
  HOTFIX(position, action);
  Host().SetWorldPosition(Flat(position));
  PlayDown(std::move(action));
}

void FingerTeaching::PlayUp(Vec3 position, Action action) {
  HOTFIX(position, action);
  Host().SetWorldPosition(Flat(position));
  PlayUp(std::move(action));
}

void FingerTeaching::PlayMove(Vec3 from, Vec3 to, float time, Action action) {
  HOTFIX(from, to, time, action);
  SetActive(true);
  Host().SetWorldPosition(Flat(from));
  fingerMoveAnim->pointList = {from, to};
  fingerMoveAnim->pointTime = time;
  fingerMoveAnim->pointEndAction = std::move(action);
  fingerMoveAnim->Play();
}

void FingerTeaching::PlayClick(int times, Action action) {
  HOTFIX(times, action);
  playTime = times;
  curPlayTime = 0;
  // Cleared first, so that with 0 times no callback of an earlier play is left over; the new
  // action then runs at once and no finger plays.
  callBack = nullptr;
  curFingetType = FINGERTYPE::CLICK;
  if (times == 0) return Call(action);
  callBack = std::move(action);
  PlayDown(Bind(this, [this] { PlayUp(Bind(this, &FingerTeaching::SinglePlayEnd)); }));
}

void FingerTeaching::PlayClick(Vec3 position, int times, Action action) {
  HOTFIX(position, times, action);
  Host().SetWorldPosition(Flat(position));
  PlayClick(times, std::move(action));
}

void FingerTeaching::PlayDrag(Vec3 from, Vec3 to, int times, Action action) {
  HOTFIX(from, to, times, action);
  curFingetType = FINGERTYPE::DRAG;
  playTime = times;
  curPlayTime = 0;
  callBack = nullptr;
  if (times == 0) return Call(action);
  callBack = std::move(action);
  Host().SetWorldPosition(Flat(from));
  PlayDown(Bind(this, [this, from, to] {
    // The move lasts as long as the animation's `pointTime` says at this moment, be it from the
    // template or from the last `PlayMove`.
    PlayMove(from, to, fingerMoveAnim->pointTime,
             Bind(this, [this] { PlayUp(Bind(this, &FingerTeaching::SinglePlayEnd)); }));
  }));
}

void FingerTeaching::SinglePlayEnd() {
  HOTFIX();
  ++curPlayTime;
  const bool repeats = curFingetType == FINGERTYPE::CLICK || curFingetType == FINGERTYPE::DRAG;
  // With 3 times the third end calls back; with -1 none does. A repeat starts only the down
  // animation, as the rest of the chain hangs on its end action. The callback is taken out before
  // it is called, so that it can start a new play with a callback of its own.
  if (repeats && (playTime == -1 || curPlayTime < playTime))
    fingerDownAnim->Play();
  else
    Call(std::exchange(callBack, nullptr));
}

// ---- As a game says

void FingerTeaching::Press(bool isDown) {
  if (fingerState) Tween::Scale(*fingerState, isDown ? 0.86f : 1, kPressing);
  if (!ring) return;
  Tween::Opacity(*ring, isDown ? 0.4f : 0, kPressing);
  Tween::Scale(*ring, isDown ? 1 : 1.4f, kPressing);
}

// Around the fingertip, by as little as will do; a left hand comes from the other side.
Vec2 FingerTeaching::TurnHand(const Gesture::Finger& way) {
  if (!hand) return kFrom;
  constexpr float kUpright = -30, kLying = 80, kTurn = 10, kOther = 25;
  const auto turned = [](Vec2 point, float side, float angle) {
    const float turn = angle * std::numbers::pi_v<float> / 180;
    const float cos = std::cos(turn), sin = std::sin(turn);
    return Vec2{side * (point.x * cos - point.y * sin), point.x * sin + point.y * cos};
  };
  const Vec2 screen = Stage::CanvasSize();
  // What is touched on its left side is not to lie under the hand.
  const Gesture::Place& first = way.places[0];
  const bool isLeft = first.from.x < 0 && first.object->Width() < screen.x / 2;
  float least = INFINITY;
  Vec2 from;
  for (const float side : {1.f, -1.f})
    for (float angle = kUpright; angle <= kLying; angle += kTurn) {
      // A degree of turn costs 1, the less fitting hand 25, and a point off the screen 100 for
      // each unit. A single point 2 units beyond an edge adds 200, more than the worst pose that
      // fits, 80 + 25 = 105, so the hand turns as far as it must to stay visible.
      float cost = std::abs(angle) + ((side < 0) != isLeft ? kOther : 0);
      for (const Gesture::Place& place : way.places)
        for (const Vec2 point : kOutline) {
          const Vec2 at = place.Now() + turned(point, side, angle);
          cost += 100 * std::max({0.f, -at.x, -at.y, at.x - screen.x, at.y - screen.y});
        }
      // Of equal costs the pose tried first stays: -10 degrees wins over 10.
      if (cost >= least) continue;
      least = cost;
      from = turned(kFrom, side, angle);
      hand->SetScale({side, 1});
      // The outline is turned and then mirrored, while an object is scaled and then turned, so a
      // left hand needs the opposite angle for the same pose.
      hand->SetAngles({0, 0, side * angle});
    }
  return from;
}

void FingerTeaching::DrawWay(const Gesture::Finger& way, SceneObject& trail) {
  int count = 0;
  for (size_t i = 1; i < way.places.size(); ++i) {
    const Vec2 from = way.places[i - 1].Now(), to = way.places[i].Now();
    const float length = Distance(from, to);
    // A stretch of 200 units gets dots at 72 and 144, and none at its ends. `count` runs on over
    // all stretches, so that the dots appear one after another along the whole way.
    for (float at = kStep; at < length; at += kStep, ++count) {
      SceneObject* dot = SceneObject::Create("dot", &trail);
      dot->SetSize({24, 24});
      dot->SetWorldPosition(Lerp(from, to, at / length));
      dot->Add<Image>()->SetRadius(12);
      Tween::Opacity(*dot, 0.8f, 0.2f).From(0).Delay(0.03f * static_cast<float>(count));
    }
  }
}

Routine FingerTeaching::Show(Gesture::Finger way, Ref<SceneObject> trail) {
  const auto& places = way.places;
  const auto isThere = [&](size_t i) { return i < places.size() && places[i].object; };
  if (!isThere(0)) co_return;
  SetActive(true);
  Press(false);
  Tween::Opacity(Host(), 1, 0.2f).From(0);
  const Vec2 from = TurnHand(way);
  const double came = Clock::Time();
  // The square makes the finger come fast and settle gently: after 0.2 of the 0.4 seconds a
  // quarter of the distance is left. The place is read anew in each frame, as the piece may move.
  for (float part = 0; part < 1 && isThere(0);) {
    part = std::min(static_cast<float>(Clock::Time() - came) / 0.4f, 1.f);
    const float rest = (1 - part) * (1 - part);
    Host().SetWorldPosition(places[0].Now() + from * rest);
    co_await NextFrame();
  }
  Press(true);
  pressed_ = places[0].object;
  if (trail) DrawWay(way, *trail);
  co_await Seconds(way.until ? 1.2 : 0.25);
  // At 900 units a second a stretch of 1800 takes 2 seconds; a short one takes at least
  // `secondsAStep`. The way ends early when a piece at either end of the stretch has gone.
  for (size_t i = 1; isThere(i) && isThere(i - 1); ++i) {
    // Slower than a player, so that the eye can follow.
    const float seconds =
        std::max(way.secondsAStep, Distance(places[i - 1].Now(), places[i].Now()) / 900);
    const double begun = Clock::Time();
    for (float part = 0; part < 1 && isThere(i) && isThere(i - 1);) {
      co_await NextFrame();
      part = std::min(static_cast<float>(Clock::Time() - begun) / seconds, 1.f);
      Host().SetWorldPosition(Lerp(places[i - 1].Now(), places[i].Now(), part));
      if (part >= 0.5f) pressed_ = places[i].object;
    }
  }
  Press(false);
  pressed_ = nullptr;
  co_await Seconds(0.4);
  Tween::Opacity(Host(), 0, 0.2f);
  if (trail) trail->DestroyChildren();
  co_await Seconds(0.75);
}

void FingerTeaching::Hide() {
  // `Show` may have been stopped before it got to clear this itself.
  pressed_ = nullptr;
  SetActive(false);
}
