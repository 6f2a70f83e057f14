#pragma once
#include "engine/Engine.h"

namespace game3 {

// The small clock above the belt: so many seconds until things change lockers.
class Game3Timer : public Component {
  COMPONENT(Game3Timer, Component)
 public:
  Ref<Text> num;

  // The last two seconds beat.
  void Show(int seconds);
};

}  // namespace game3
