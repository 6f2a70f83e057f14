#pragma once
#include "engine/Engine.h"

// An invisible sheet over a panel that is closing: a second tap reaches neither its buttons nor
// what lies below.
class TouchBlocker : public Component {
  COMPONENT(TouchBlocker, Component)
 public:
  static void Cover(SceneObject& object, bool isCovered = true);
  unsigned Handles() const override;
};
