#include "ui/CombinedScrollRect.h"

EXPOSE(CombinedChildScrollRect, parentScroll, panelScrollRect)
EXPOSE(CombinedPanelScrollRect, parentScroll)

namespace {

// True when the other one wants the drag.
template <class Outer>
bool Offer(const Outer& outer, PointerEvent event) {
  event.refused = false;
  if (outer) outer->OnBeginDrag(event);
  return outer && !event.refused;
}

}  // namespace

void CombinedChildScrollRect::OnBeginDrag(PointerEvent& event) {
  Super::OnBeginDrag(event);
  isScrollSelf = !event.refused;
  if (isScrollSelf) return;
  const bool panel = Offer(panelScrollRect, event), outer = Offer(parentScroll, event);
  event.refused = !panel && !outer;
}

void CombinedChildScrollRect::OnDrag(PointerEvent& event) {
  if (isScrollSelf) return Super::OnDrag(event);
  if (panelScrollRect) panelScrollRect->OnDrag(event);
  if (parentScroll) parentScroll->OnDrag(event);
}

void CombinedChildScrollRect::OnEndDrag(PointerEvent& event) {
  if (isScrollSelf) return Super::OnEndDrag(event);
  if (panelScrollRect) panelScrollRect->OnEndDrag(event);
  if (parentScroll) parentScroll->OnEndDrag(event);
}

void CombinedPanelScrollRect::OnBeginDrag(PointerEvent& event) {
  Super::OnBeginDrag(event);
  isScrollSelf = !event.refused;
  if (!isScrollSelf) event.refused = !Offer(parentScroll, event);
}

void CombinedPanelScrollRect::OnDrag(PointerEvent& event) {
  if (isScrollSelf) return Super::OnDrag(event);
  if (parentScroll) parentScroll->OnDrag(event);
}

void CombinedPanelScrollRect::OnEndDrag(PointerEvent& event) {
  if (isScrollSelf) return Super::OnEndDrag(event);
  if (parentScroll) parentScroll->OnEndDrag(event);
}
