/*
 * Turns a pull past the end, or a wheel turned there, into a request for the next page. `OnDrag`
 * works out `isRef`, `OnEndDrag` acts on it, and `page_` holds back further requests until it is
 * over.
 */
#include "ui/ScrollRectPaged.h"

EXPOSE(ScrollRectPaged, refreshThreshold, SetActions, WaitFor, PageLoadComplete,
       SendMessageGetNextPage)

void ScrollRectPaged::SetActions(Action nextPageAction, Callback<bool> onDragAction) {
  SendMessageGetList = std::move(nextPageAction);
  ScrollOnDragAction = std::move(onDragAction);
}

void ScrollRectPaged::SendMessageGetNextPage() {
  // Set before the call, because the action may put its own request in its place through
  // `WaitFor`.
  page_ = Pending(this);
  SendMessageGetList();
}

void ScrollRectPaged::OnBeginDrag(PointerEvent& event) {
  Super::OnBeginDrag(event);
  if (event.refused) return;
  isDrag = true;
  // Otherwise a drag that never gets to measure its pull would go by the result of the last one.
  isRef = false;
}

void ScrollRectPaged::OnDrag(PointerEvent& event) {
  Super::OnDrag(event);
  if (!isDrag || !page_.IsOver()) return;
  const float pulled = Overshoot().y;
  // With -100 a pull of -120 would load and -80 would not; with 100 the signs are reversed.
  isRef = refreshThreshold > 0 ? pulled > refreshThreshold : pulled < refreshThreshold;
  ScrollOnDragAction(isRef);
}

void ScrollRectPaged::OnEndDrag(PointerEvent& event) {
  Super::OnEndDrag(event);
  if (!std::exchange(isDrag, false)) return;
  // Told for a cancelled drag too, so that a hint never outlasts the finger.
  ScrollOnDragAction(false);
  if (isRef && page_.IsOver() && !event.cancelled) SendMessageGetNextPage();
}

void ScrollRectPaged::OnPointer(PointerEvent& event) {
  Super::OnPointer(event);
  if (event.kind != kWheel || !event.refused || !content) return;
  const bool isOnwards = refreshThreshold > 0 ? event.wheel.y > 0 : event.wheel.y < 0;
  const bool isFull = content->Height() > View().Height();
  if (!isOnwards || !isFull || !page_.IsOver()) return;
  // It turns on and on, and would ask again and again for what is refused or fails.
  if (!page_.Refusal().empty() || !wheelRests_.IsOver()) return;
  wheelRests_ = Pending(this, 1);
  SendMessageGetNextPage();
}

void ScrollRectPaged::OnDisable() {
  Super::OnDisable();
  // The flag is cleared here, so an `OnEndDrag` that still follows neither tells this again nor
  // loads.
  if (std::exchange(isDrag, false)) ScrollOnDragAction(false);
}
