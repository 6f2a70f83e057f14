#pragma once
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"

namespace engine {

// The base of all that can be switched off: while `interactable` is false it is dimmed (or has its
// `OffLook`) and takes no touch; a touch does not reach what lies behind it either.
class Control : public Component {
  COMPONENT(Control, Component)
 public:
  virtual bool IsInteractable() const { return interactable; }
  void SetInteractable(bool value);
  void Changed() override;

 protected:
  bool interactable = true;
};

}  // namespace engine
