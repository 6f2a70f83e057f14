#pragma once
#include "engine/controls/Control.h"

namespace engine {

// Takes clicks. It shrinks a little under the finger and is dimmed while it is switched off.
class Button : public Control {
  COMPONENT(Button, Control)
 public:
  Event<> onClick;

  // As a tap does; nothing while it is switched off.
  void Click();

  unsigned Handles() const override { return kPress | kRelease | kClick; }
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override;

 private:
  bool IsHeld(bool underFinger) const;
  Routine FollowFingers();

  // The size under the finger; 1 keeps it still.
  float pressScale = 0.95f;

  Routine following_;
};

}  // namespace engine
