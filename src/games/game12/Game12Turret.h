#pragma once
#include "engine/Engine.h"

namespace game12 {

// The jar on the pier: one shrimp for each fish, and after each a little time until the next is
// ready.
class Game12Turret : public Component {
  COMPONENT(Game12Turret, Component)
 public:
  // The shrimp that is next, the ring that closes while it gets ready, and all that are left.
  Ref<SceneObject> jar, MuzzlePoint, BullteTagPool;
  Ref<Image> Fill;

  void SetPerporty(float cdTime, int count);
  // Lasts as long as the round.
  Routine LoadBullet();
  bool IsReady() const { return isReady_; }
  // There is a next one, but not yet.
  bool IsLoading() const { return !isReady_ && BulletCnt > 0; }
  // Takes the one that is ready. The jar shakes when there is none.
  bool Shoot();

 private:
  void ReflushBullet();

  float LoadBulletCDTime = 1;
  int BulletCnt = 0, maxBulletCnt = 0;
  bool isReady_ = false;
};

}  // namespace game12
