#pragma once
#include <limits>

#include "engine/Engine.h"

// An invisible sheet that takes touches which are meant for nothing below it.
class TouchBlocker : public Component {
  COMPONENT(TouchBlocker, Component)
 public:
  // Over a panel that is closing: a second tap reaches neither its buttons nor what lies below.
  static void Cover(SceneObject& object, bool isCovered = true);
  // Behind a panel that is on its way in: another finger opens nothing on what is still seen below.
  static void CoverBelow(SceneObject& object, bool isCovered = true);
  // For whatever opens under the finger that has just asked for it: the second half of a double tap
  // would press what has come there. Other places can be tapped at once.
  static void TakeSecondTap();
  unsigned Handles() const override;

 private:
  double until_ = std::numeric_limits<double>::infinity();
};
