#pragma once
#include "engine/Engine.h"
#include "engine/controls/Control.h"

// A switch between two pictures: one of two objects is shown for its state. A tap turns it over,
// also while it is switched off for other uses.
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

  bool isTrue = false;
};
