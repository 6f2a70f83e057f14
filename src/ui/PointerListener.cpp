/*
 * Turns the pointer events of one element into its own events. OnPointer keeps `isDown` and `time`
 * up to date and starts a wait at each press; WaitForLongPress reads `isDown` when the wait is
 * over. Release, exit and disabling clear that flag, which is how a long press is called off.
 */
#include "ui/PointerListener.h"

#include "engine/controls/Control.h"
#include "ui/UIEvents.h"

EXPOSE(PointerListener, mAudioType, onClick, onDown, onEnter, onExit, onUp, onLongPress, isDown,
       time, (Get, SceneObject*), (Get, Component*), (Get, SceneObject*, std::string_view),
       (Get, Component*, std::string_view))

namespace {
constexpr double kLongPress = 0.8;
}

PointerListener* PointerListener::Get(SceneObject* element, std::string_view clickAudio) {
  if (!element) return nullptr;
  // An element keeps one listener however often it is asked for, and its handlers stay. A call
  // without a sound clears the earlier one.
  auto* listener = element->GetOrAdd<PointerListener>();
  listener->mAudioType = clickAudio;
  return listener;
}

unsigned PointerListener::Handles() const { return kPress | kRelease | kClick | kEnter | kExit; }

void PointerListener::OnPointer(PointerEvent& event) {
  SceneObject& element = Host();
  const auto* control = element.Get<Control>();
  // An element without a Control counts as switched on.
  const bool isOff = control && !control->IsInteractable();
  switch (event.kind) {
    case kPress:
      time = Clock::RealTime();
      isDown = true;
      // Otherwise the wait of an earlier press would go on: with presses at 0 and 0.5 seconds, the
      // long press would come at 0.8 instead of 1.3.
      waiting_.Stop();
      waiting_ = Start(WaitForLongPress());
      if (!isOff) onDown(element);
      break;
    case kRelease:
      time = Clock::RealTime();
      isDown = false;
      if (!isOff) onUp(element);
      break;
    case kClick:
      // Without a handler there is no sound either.
      if (isOff || onClick.IsEmpty()) break;
      if (!mAudioType.empty()) UIEvents::clickSound(mAudioType);
      onClick(element);
      break;
    case kEnter:
      onEnter(element);
      break;
    case kExit:
      isDown = false;
      onExit(element);
      break;
    default:
      break;
  }
}

Routine PointerListener::WaitForLongPress() {
  co_await RealSeconds(kLongPress);
  if (!isDown || onLongPress.IsEmpty()) co_return;
  // Cleared first, so handlers find the press already used up.
  isDown = false;
  onLongPress(Host());
}

void PointerListener::OnDisable() { isDown = false; }
