/*
 * Keeps one of two objects shown according to `isTrue`. A click goes through `SetValue`, which
 * shows the new picture and then tells the listener, and only after that does the knob slide.
 */
#include "ui/RadioButton.h"

#include "engine/motion/Tween.h"

EXPOSE(RadioButton, trueOption, falseOption, onValueChanged, isTrue, SetValue)

void RadioButton::SetValue(bool value) {
  isTrue = value;
  Show();
  onValueChanged(value);
}

void RadioButton::Show() {
  if (trueOption) trueOption->SetActive(isTrue);
  if (falseOption) falseOption->SetActive(!isTrue);
}

void RadioButton::Changed() {
  Super::Changed();
  Show();
}

void RadioButton::OnPointer(PointerEvent& event) {
  if (event.kind != kClick) return;
  SetValue(!isTrue);
  // The listener may have destroyed this switch.
  if (IsAlive()) SlideKnob();
}

void RadioButton::SlideKnob() {
  constexpr float kTime = 0.15f;
  const auto knobOf = [](const Optional<SceneObject>& option) {
    return option ? option->Find("knob") : nullptr;
  };
  SceneObject* knob = knobOf(isTrue ? trueOption : falseOption);
  const SceneObject* other = knobOf(isTrue ? falseOption : trueOption);
  if (!knob || !other) return;
  // Read before the reset below, so a quick second tap starts the slide where the other knob is
  // seen at that moment, not where it would have come to rest.
  const Vec2 from = other->Position();
  if (slid_) slid_->SetPosition(place_);  // it may have been on its way still
  slid_ = knob;
  place_ = knob->Position();
  Tween::Position(*knob, place_, kTime).From(from);
}
