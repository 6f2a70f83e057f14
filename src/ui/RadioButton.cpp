#include "ui/RadioButton.h"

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
  if (event.kind == kClick) SetValue(!isTrue);
}
