#pragma once
#include "engine/Engine.h"

namespace game39 {

// Stars fall over all of it for as long as it can be seen.
class Game39StarCaManager : public Component {
  COMPONENT(Game39StarCaManager, Component)
 public:
  Ref<SceneObject> startf;  // what all stars are copies of
  float sizeMax = 1.4f;
  float angleMin = 10, angleMax = 20, poseMin = 3, poseMax = 5;  // seconds: a turn, a fall
  float minTime = 0.1f, maxTime = 0.3f;                          // from star to star

  void OnEnable() override;

 private:
  Routine LoopCa();
  void CreatCaItem();
};

}  // namespace game39
