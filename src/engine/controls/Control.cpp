/*
 * Keeps the switch of a control and shows each change at once.
 */
#include "engine/controls/Control.h"

#include "engine/controls/OffLook.h"

namespace engine {
namespace {
constexpr float kDimmed = 0.4f;
}

EXPOSE(Control, interactable, IsInteractable, SetInteractable)

void Control::SetInteractable(bool value) {
  interactable = value;
  // Named with its class, so an override in a derived class is not called here.
  Control::Changed();
}

void Control::Changed() {
  // An OffLook replaces the dimming; the two are not combined.
  if (auto* look = Host().Get<OffLook>()) return look->Show(!interactable);
  Host().SetDim(interactable ? 1 : kDimmed);
}

}  // namespace engine
