/*
 * Lets a list or carousel pass on a drag that its own base class refuses. OnBeginDrag asks the
 * others and notes the finger in lent_; while that finger drags, OnDrag and OnEndDrag bypass the
 * base class and go to the others, and the end clears the note.
 */
#include "ui/CombinedScrollRect.h"

EXPOSE(CombinedChildScrollRect, parentScroll, panelScrollRect)
EXPOSE(CombinedPanelScrollRect, parentScroll)

namespace {

// True when the other one wants the drag.
template <class Outer>
bool Offer(const Outer& outer, PointerEvent event) {
  // The event arrives refused by the caller's own base. It is a copy, so the answer reaches the
  // caller only as the result.
  event.refused = false;
  if (outer) outer->OnBeginDrag(event);
  return outer && !event.refused;
}

// Hidden in the midst of a drag, it hears no more of the finger: the others must not wait for it.
template <class List>
void GiveBack(List& list, int finger) {
  if (finger < 0) return;
  PointerEvent event;
  event.kind = kEndDrag;
  event.finger = finger;
  event.cancelled = true;
  list.OnEndDrag(event);
}

}  // namespace

void CombinedChildScrollRect::OnBeginDrag(PointerEvent& event) {
  Super::OnBeginDrag(event);
  if (!event.refused) return;
  // Both are asked before the results are joined, so one that accepts does not keep the other from
  // hearing of the drag.
  const bool panel = Offer(panelScrollRect, event), outer = Offer(parentScroll, event);
  event.refused = !panel && !outer;
  if (!event.refused) lent_ = event.finger;
}

void CombinedChildScrollRect::OnDrag(PointerEvent& event) {
  if (event.finger != lent_) return Super::OnDrag(event);
  if (panelScrollRect) panelScrollRect->OnDrag(event);
  if (parentScroll) parentScroll->OnDrag(event);
}

void CombinedChildScrollRect::OnEndDrag(PointerEvent& event) {
  if (event.finger != lent_) return Super::OnEndDrag(event);
  // Cleared first, so that being disabled during the calls below sends no second end.
  lent_ = -1;
  if (panelScrollRect) panelScrollRect->OnEndDrag(event);
  if (parentScroll) parentScroll->OnEndDrag(event);
}

void CombinedChildScrollRect::OnDisable() {
  GiveBack(*this, lent_);
  Super::OnDisable();
}

void CombinedPanelScrollRect::OnBeginDrag(PointerEvent& event) {
  Super::OnBeginDrag(event);
  if (!event.refused) return;
  event.refused = !Offer(parentScroll, event);
  if (!event.refused) lent_ = event.finger;
}

void CombinedPanelScrollRect::OnDrag(PointerEvent& event) {
  if (event.finger != lent_) return Super::OnDrag(event);
  if (parentScroll) parentScroll->OnDrag(event);
}

void CombinedPanelScrollRect::OnEndDrag(PointerEvent& event) {
  if (event.finger != lent_) return Super::OnEndDrag(event);
  lent_ = -1;
  if (parentScroll) parentScroll->OnEndDrag(event);
}

void CombinedPanelScrollRect::OnDisable() { GiveBack(*this, lent_); }
