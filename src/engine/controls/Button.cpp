#include "engine/controls/Button.h"

namespace engine {
namespace {
constexpr float kPressTime = 0.08f;
}

EXPOSE(Button, onClick, pressScale, Click)

void Button::Click() {
  if (IsInteractable()) onClick();
}

void Button::OnPointer(PointerEvent& event) {
  if (event.kind == kClick) return Click();
  if (event.kind != kPress || !IsInteractable() || pressScale == 1) return;
  if (!following_.IsRunning()) following_ = Start(FollowFingers());
}

bool Button::IsUnderFinger() const {
  for (const Pointers::Finger& finger : Pointers::Fingers())
    if (!finger.up && finger.pressed == &Host() && finger.over && finger.over->IsInside(Host()))
      return true;
  return false;
}

Routine Button::FollowFingers() {
  const auto isHeld = [this] {
    for (const Pointers::Finger& finger : Pointers::Fingers())
      if (!finger.up && finger.pressed == &Host()) return true;
    return false;
  };
  do {
    Shrink(IsInteractable() && IsUnderFinger());
    co_await NextFrame();
  } while (isHeld());
  Shrink(false);
}

bool Button::OwnsScale() const {
  return motion_.IsRunning() || Host().Scale() == (small_ ? rest_ * pressScale : rest_);
}

void Button::Shrink(bool small) {
  if (small == small_) return;
  const bool owns = OwnsScale();
  small_ = small;
  if (small) {
    if (!motion_.IsRunning()) rest_ = Host().Scale();
    motion_ = Tween::Scale(Host(), rest_ * pressScale, kPressTime);
  } else if (owns) {
    // A short tap is seen, too: it shrinks all the way first.
    const Tween back = Tween::Scale(Host(), rest_, kPressTime);
    motion_ = motion_.IsRunning() ? motion_.Then(back) : back;
  }
}

void Button::OnDisable() {
  if (OwnsScale()) Host().SetScale(rest_);
  motion_.Stop();
  small_ = false;
}

void Button::CopyFrom(const Component& other) {
  Super::CopyFrom(other);
  const auto& source = static_cast<const Button&>(other);
  if (source.small_ || source.motion_.IsRunning()) Host().SetScale(source.rest_);
}

}  // namespace engine
