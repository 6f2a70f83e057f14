/*
 * Adds drag events to the listener and leaves the other kinds to its base class. Handlers get the
 * event itself by reference, so what they change in it is seen by the caller.
 */
#include "ui/PointerListenerContainDrag.h"

EXPOSE(PointerListenerContainDrag, (Get, SceneObject*), (Get, Component*), onDragStart, onDrag,
       onDragEnd)

PointerListenerContainDrag* PointerListenerContainDrag::Get(SceneObject* element,
                                                            std::string_view clickAudio) {
  if (!element) return nullptr;
  auto* listener = element->GetOrAdd<PointerListenerContainDrag>();
  listener->mAudioType = clickAudio;
  return listener;
}

unsigned PointerListenerContainDrag::Handles() const {
  // The base's kinds must stay in the mask, as presses and clicks are still handled there.
  return PointerListener::Handles() | kBeginDrag | kDrag | kEndDrag;
}

void PointerListenerContainDrag::OnPointer(PointerEvent& event) {
  if (event.kind == kBeginDrag)
    onDragStart(Host(), event);
  else if (event.kind == kDrag)
    onDrag(Host(), event);
  else if (event.kind == kEndDrag)
    onDragEnd(Host(), event);
  else
    PointerListener::OnPointer(event);
}
