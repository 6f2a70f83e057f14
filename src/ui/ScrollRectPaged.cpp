#include "ui/ScrollRectPaged.h"

EXPOSE(ScrollRectPaged, refreshThreshold, SetActions, WaitFor, PageLoadComplete,
       SendMessageGetNextPage)

void ScrollRectPaged::SetActions(Action nextPageAction, Callback<bool> onDragAction) {
  SendMessageGetList = std::move(nextPageAction);
  ScrollOnDragAction = std::move(onDragAction);
}

void ScrollRectPaged::SendMessageGetNextPage() {
  page_ = Pending(this);
  SendMessageGetList();
}

void ScrollRectPaged::OnBeginDrag(PointerEvent& event) {
  Super::OnBeginDrag(event);
  if (event.refused) return;
  isDrag = true;
  isRef = false;
}

void ScrollRectPaged::OnDrag(PointerEvent& event) {
  Super::OnDrag(event);
  if (!isDrag || !page_.IsOver()) return;
  const float pulled = Overshoot().y;
  isRef = refreshThreshold > 0 ? pulled > refreshThreshold : pulled < refreshThreshold;
  ScrollOnDragAction(isRef);
}

void ScrollRectPaged::OnEndDrag(PointerEvent& event) {
  Super::OnEndDrag(event);
  if (!std::exchange(isDrag, false)) return;
  ScrollOnDragAction(false);
  if (isRef && page_.IsOver() && !event.cancelled) SendMessageGetNextPage();
}

void ScrollRectPaged::OnDisable() {
  Super::OnDisable();
  if (std::exchange(isDrag, false)) ScrollOnDragAction(false);
}
