#pragma once
#include "engine/Engine.h"

namespace game12 {

// Rings on the water, now and then a few; they are the children of its object.
class Game12EnvManager : public Component {
  COMPONENT(Game12EnvManager, Component)
 public:
  float minTime = 2.5f, maxTime = 5;  // seconds from one time to the next

  void OnEnable() override { (void)Start(PlayWaterRipple()); }
  Routine PlayWaterRipple();
};

}  // namespace game12
