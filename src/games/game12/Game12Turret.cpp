/*
 * Keeps count of the shrimps and gets them ready one at a time. SetPerporty has to come before
 * LoadBullet, which ends at once when there is nothing to load. isReady_ links the two sides: the
 * routine sets it and waits, and Shoot clears it, which lets the routine go on.
 */
#include "games/game12/Game12Turret.h"

#include "engine/motion/Tween.h"

namespace game12 {

EXPOSE(Game12Turret, jar, MuzzlePoint, BullteTagPool, Fill, IsReady, Shoot, SetPerporty)

void Game12Turret::SetPerporty(float cdTime, int count) {
  HOTFIX(cdTime, count);
  LoadBulletCDTime = cdTime;
  BulletCnt = maxBulletCnt = count;
  isReady_ = false;
  Fill->SetFillAmount(0);
  MuzzlePoint->SetOpacity(0);
  ReflushBullet();
}

Routine Game12Turret::LoadBullet() {
  constexpr float kWaiting = 0.45f;
  while (BulletCnt > 0) {
    MuzzlePoint->SetOpacity(kWaiting);
    const double begun = Clock::Time();
    float part = 0;
    while (part < 1) {
      // Goes by the clock, not by frames: half a second out of two gives 0.25 and a scale of
      // 0.625. A loading time of zero is done at once, without dividing.
      part = LoadBulletCDTime > 0
                 ? std::min(static_cast<float>(Clock::Time() - begun) / LoadBulletCDTime, 1.f)
                 : 1;
      Fill->SetFillAmount(part);
      MuzzlePoint->SetScale(0.5f + 0.5f * part);
      if (part < 1) co_await NextFrame();
    }
    isReady_ = true;
    MuzzlePoint->SetOpacity(1);
    Tween::Scale(*MuzzlePoint, 1.2f, 0.08f).Then(Tween::Scale(*MuzzlePoint, 1, 0.1f));
    co_await Until([this] { return !isReady_; });
  }
}

bool Game12Turret::Shoot() {
  HOTFIX_RESULT();
  if (!std::exchange(isReady_, false)) {
    Tween shake = Tween::Angles(*jar, {0, 0, 5}, 0.04f);
    for (const float angle : {-5.f, 4.f, -3.f, 0.f})
      shake.Then(Tween::Angles(*jar, {0, 0, angle}, 0.05f));
    return false;
  }
  --BulletCnt;
  Fill->SetFillAmount(0);
  MuzzlePoint->SetOpacity(0);
  Tween::Scale(*jar, {1.06f, 0.94f}, 0.05f).Then(Tween::Scale(*jar, 1, 0.12f));
  ReflushBullet();
  return true;
}

void Game12Turret::ReflushBullet() {
  constexpr float kSpent = 0.2f;
  int place = 0;
  // With three left of five, three tags are bright, two dim and the others hidden.
  for (SceneObject* tag : BullteTagPool->Children()) {
    tag->SetActive(place < maxBulletCnt);
    tag->SetOpacity(place++ < BulletCnt ? 1 : kSpent);
  }
}

}  // namespace game12
