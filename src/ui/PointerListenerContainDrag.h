#pragma once
#include "ui/PointerListener.h"

// For the few elements that follow the finger: also hears drags, which then no longer reach the
// scroll view around the element.
class PointerListenerContainDrag : public PointerListener {
  COMPONENT(PointerListenerContainDrag, PointerListener)
 public:
  static PointerListenerContainDrag* Get(SceneObject* element, std::string_view clickAudio = {});
  static PointerListenerContainDrag* Get(Component* element, std::string_view clickAudio = {}) {
    return Get(element ? &element->Host() : nullptr, clickAudio);
  }
  template <class T>
  static PointerListenerContainDrag* Get(const Ref<T>& element, std::string_view clickAudio = {}) {
    return Get(element.Get(), clickAudio);
  }

  Event<SceneObject&, PointerEvent&> onDragStart, onDrag, onDragEnd;

  unsigned Handles() const override;
  void OnPointer(PointerEvent& event) override;
};
