#pragma once
#include <functional>
#include <vector>

#include "engine/Geometry.h"
#include "engine/scene/Component.h"

namespace engine {

// What a finger did; also bits of `Component::Handles`.
enum PointerKind : unsigned {
  kPress = 1,
  kRelease = 2,
  kClick = 4,
  kEnter = 8,
  kExit = 16,
  kBeginDrag = 32,
  kDrag = 64,
  kEndDrag = 128,
  kWheel = 256,
  kAllPointer = 511,
  // A finger went down here or on something below. All that handle it hear it, the inner ones first
  // and before the press; one that takes the drag at once keeps the press away from the others.
  kTouch = 512,
  // Two fingers moved that both went down here or below.
  kPinch = 1024
};

struct PointerEvent {
  RECORD(PointerEvent)

  PointerKind kind = kPress;
  int finger = 0;
  // World places: now, where it went down, and the way since the last event. Of a pinch: the middle
  // between the fingers, and its way.
  Vec2 position, pressPosition, delta;
  // Notches: up and right are positive.
  Vec2 wheel;
  // How far the fingers are apart, as a part of what it was at the last event.
  float pinch = 1;
  // The object that was pressed; empty without a press.
  Ref<SceneObject> pressed;
  // The touch was taken away, by the system or by a scroll view: no click follows.
  bool cancelled = false;
  // Set by who handles `kBeginDrag` or `kWheel` and has no use for it: the next object above that
  // handles it is asked. A drag that nobody wants is offered again as the finger moves on.
  bool refused = false;
};

// The fingers on the screen; the mouse is finger 0. Events are queued as they arrive and handed out
// at the start of a frame: each to the front object under the finger, or its nearest ancestor, that
// handles it, where all components that take this kind hear it. Whatever takes clicks has at least
// a fingertip's room, as far as nothing else is tapped there. A finger that is not down does
// nothing, so a mouse works like a finger.
class Pointers {
 public:
  static void Down(int finger, Vec2 position);
  static void Move(int finger, Vec2 position);
  static void Up(int finger, Vec2 position);
  static void Cancel(int finger);
  static void Wheel(Vec2 position, Vec2 wheel);
  // Runs in its turn between the events that are queued: typed text, keys.
  static void Queue(std::function<void()> run);
  // Called by the frame loop: `Stage::Outside().input`.
  static void Dispatch();
  // Forgets all fingers and events, without a word to anybody.
  static void Reset();
  // A finger that moves less than this is at rest.
  static constexpr float kDragThreshold = 20;

  // All components of the object hear a click, as from a finger on its middle.
  static void Click(SceneObject& object);
  // The front object that takes touches there.
  static SceneObject* Hit(Vec2 position);

  struct Finger {
    int id = 0;
    Vec2 position, pressPosition, delta;
    bool down = false;  // went down in this frame
    bool up = false;    // went up in this frame
    Ref<SceneObject> pressed;
    // The front object under it; empty once a scroll view has taken the drag.
    Ref<SceneObject> over;
  };
  // Those that are down, or went up in this frame.
  static const std::vector<Finger>& Fingers();
  // The drag belongs to this object from now on, even before the finger has moved: whoever was
  // pressed gets its release and no click, and nobody else hears of this finger any more.
  static void TakeDrag(int finger, SceneObject& object);
};

// Keys that the app knows beside text input.
class Keys {
 public:
  static void PressBack();
  // True in the frame in which the back key (Esc) went down.
  static bool Back();
  static void Reset();
};

}  // namespace engine
