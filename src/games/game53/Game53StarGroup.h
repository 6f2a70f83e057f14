#pragma once
#include "engine/Engine.h"

namespace game53 {

// Stars that light up now and then, a few at a time; they are the children of its object.
class Game53StarGroup : public Component {
  COMPONENT(Game53StarGroup, Component)
 public:
  int num = 3;
  float playTime = 1.2f;  // seconds from one time to the next

  void OnEnable() override { (void)Start(LoopPlay()); }
  Routine LoopPlay();
};

}  // namespace game53
