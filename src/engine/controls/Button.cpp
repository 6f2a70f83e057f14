/*
 * Turns pointer events into clicks and animates the press. A press starts one routine, which then
 * looks at the fingers itself each frame, so it needs no release event to grow back.
 */
#include "engine/controls/Button.h"

#include "engine/Clock.h"
#include "engine/motion/Ease.h"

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
  // A press during the animation starts no second routine: the running one sees the finger and
  // shrinks again.
  if (!following_.IsRunning()) following_ = Start(FollowFingers());
}

bool Button::IsHeld(bool underFinger) const {
  for (const Pointers::Finger& finger : Pointers::Fingers())
    if (!finger.up && finger.pressed == &Host() &&
        (!underFinger || (finger.over && finger.over->IsInside(Host()))))
      return true;
  return false;
}

Routine Button::FollowFingers() {
  bool shrinks = true;
  float way = 0;
  do {
    co_await NextFrame();
    // A short tap is seen, too: it shrinks all the way first.
    shrinks = (shrinks && way < 1) || (IsInteractable() && IsHeld(true));
    // Full travel takes 0.08 seconds, so 0.04 seconds lead halfway. The loop also goes on at 0
    // while a finger that slid off is still down, as it may return.
    way = std::clamp(way + Clock::RealDelta() / (shrinks ? kPressTime : -kPressTime), 0.f, 1.f);
    Host().SetPress(Lerp(1.f, pressScale, Eased(Ease::InOutQuad, way)));
  } while (way > 0 || IsHeld(false));
}

// Back to full size at once, whatever the animation had reached.
void Button::OnDisable() { Host().SetPress(1); }

}  // namespace engine
