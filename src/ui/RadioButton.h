#pragma once
#include "engine/Engine.h"
#include "engine/controls/Control.h"

// A switch between two pictures: one of two objects is shown for its state. A tap turns it over,
// also while it is switched off for other uses; where both have a "knob", it slides across.
class RadioButton : public Control {
  COMPONENT(RadioButton, Control)
 public:
  Optional<SceneObject> trueOption, falseOption;
  // After every setting, also one that changes nothing.
  Callback<bool> onValueChanged;

  bool IsTrue() const { return isTrue; }
  void SetValue(bool value);

  unsigned Handles() const override { return kPress | kRelease | kClick; }
  void OnPointer(PointerEvent& event) override;
  void OnStart() override { Show(); }
  void Changed() override;

 private:
  void Show();
  void SlideKnob();

  bool isTrue = false;
  Ref<SceneObject> slid_;
  Vec2 place_;  // where it comes to rest
};
