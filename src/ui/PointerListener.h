#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/input/Pointer.h"

// Makes any element clickable:
//
//   PointerListener::Get(btnBuy)->onClick.Add(this, &ShopNode::Buy);
//
// Handlers get the element, or nothing if they take nothing. A click on a control that is switched
// off is ignored.
class PointerListener : public Component {
  COMPONENT(PointerListener, Component)
 public:
  // Null for no element. The sound is the one given last.
  static PointerListener* Get(SceneObject* element, std::string_view clickAudio = {});
  static PointerListener* Get(Component* element, std::string_view clickAudio = {}) {
    return Get(element ? &element->Host() : nullptr, clickAudio);
  }
  template <class T>
  static PointerListener* Get(const Ref<T>& element, std::string_view clickAudio = {}) {
    return Get(element.Get(), clickAudio);
  }

  // What a click does, in place of what it did before; nothing without an element.
  template <class E, class T, class F>
  static void SetClick(const E& element, T* owner, F run) {
    PointerListener* listener = Get(element);
    if (!listener) return;
    listener->onClick.Clear();
    listener->onClick.Add(owner, std::move(run));
  }

  std::string mAudioType;
  Event<SceneObject&> onClick, onDown, onEnter, onExit, onUp, onLongPress;
  bool isDown = false;
  double time = 0;

  unsigned Handles() const override;
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override;

 private:
  Routine WaitForLongPress();
  Routine waiting_;
};
