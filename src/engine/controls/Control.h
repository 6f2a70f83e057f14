#pragma once
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"

namespace engine {

// The base of all that can be switched off: while `interactable` is false it takes no touch.
class Control : public Component {
  COMPONENT(Control, Component)
 public:
  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool value);

 protected:
  // The look follows: pressed, dimmed.
  virtual void StateChanged() {}

  bool interactable = true;
};

}  // namespace engine
