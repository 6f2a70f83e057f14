/*
 * Remembers the finger that pressed last, and hands `onSwipe` the way it made once it lifts,
 * measured in the area's own coordinates.
 */
#include "game/kit/SwipeArea.h"

#include "game/kit/SingleGameBase.h"

EXPOSE(SwipeArea, Forget)

void SwipeArea::OnPointer(PointerEvent& event) {
  const bool isOpen = Host().GetAbove<SingleGameBase>()->IsOpen();
  if (event.kind == kPress && isOpen) finger_ = event.finger;
  if (event.kind != kRelease || event.finger != finger_) return;
  Forget();
  if (isOpen && !event.cancelled && onSwipe)
    onSwipe(Host().ToLocal(event.position) - Host().ToLocal(event.pressPosition));
}
