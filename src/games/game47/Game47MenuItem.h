#pragma once
#include "engine/Engine.h"
#include "games/game47/Game47Rules.h"

namespace game47 {

// An order that hangs on its rail.
class Game47MenuItem : public Component {
  COMPONENT(Game47MenuItem, Component)
 public:
  Ref<SceneObject> card, FoodParent;

  // It slides onto the rail.
  void AnimEnter(const Foods& foods, float delay = 0);
  // It was served, and slides off.
  void AnimExit();
};

}  // namespace game47
