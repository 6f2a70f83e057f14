#include "engine/controls/Control.h"

namespace engine {
namespace {
constexpr float kDimmed = 0.4f;
}

EXPOSE(Control, interactable, IsInteractable, SetInteractable)

void Control::SetInteractable(bool value) {
  if (interactable == value) return;
  interactable = value;
  StateChanged();
}

void Control::StateChanged() {
  if (dimmed_ == !interactable) return;
  dimmed_ = !interactable;
  if (dimmed_) {
    clear_ = Host().Opacity();
    Host().SetOpacity(clear_ * kDimmed);
  } else if (Host().Opacity() == clear_ * kDimmed) {  // else somebody has faded it since
    Host().SetOpacity(clear_);
  }
}

void Control::CopyFrom(const Component& other) {
  Super::CopyFrom(other);
  const auto& source = static_cast<const Control&>(other);
  dimmed_ = source.dimmed_;
  clear_ = source.clear_;
}

}  // namespace engine
