#pragma once
#include "engine/Engine.h"

namespace game23 {

// A few blossoms drift over the stage as long as it is shown, behind the board.
class Game23MapCaCenter : public Component {
  COMPONENT(Game23MapCaCenter, Component)
 public:
  float minTime = 0.5f, maxTime = 1.2f;  // from one to the next
  void OnEnable() override;
  void OnFrame() override;

 private:
  double next_ = 0;
};

}  // namespace game23
