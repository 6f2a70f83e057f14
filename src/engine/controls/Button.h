#pragma once
#include "engine/controls/Control.h"
#include "engine/motion/Tween.h"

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
  void CopyFrom(const Component& other) override;

 private:
  bool IsUnderFinger() const;
  Routine FollowFingers();
  void Shrink(bool small);
  // Nobody else has scaled the object meanwhile.
  bool OwnsScale() const;

  // The size under the finger; 1 keeps it still.
  float pressScale = 0.95f;

  bool small_ = false;
  Vec2 rest_{1, 1};  // the scale to return to
  Tween motion_;
  Routine following_;
};

}  // namespace engine
