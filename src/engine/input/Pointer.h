#pragma once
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
  kAllPointer = 511
};

struct PointerEvent {
  PointerKind kind = kPress;
  int finger = 0;
  // World places: now, where it went down, and the way since the last event.
  Vec2 position, pressPosition, delta;
  Vec2 wheel;
  // The object that was pressed; empty without a press.
  Ref<SceneObject> pressed;
  // The system took the touch away.
  bool cancelled = false;
};

// The fingers on the screen; the mouse is finger 0. Events are queued as they arrive and handed out
// at the start of a frame: each to the front object under the finger, or its nearest ancestor, that
// handles it, where all components hear it.
class Pointers {
 public:
  static void Down(int finger, Vec2 position);
  static void Move(int finger, Vec2 position);
  static void Up(int finger, Vec2 position);
  static void Cancel(int finger);
  static void Wheel(Vec2 position, Vec2 wheel);
  // Called by the frame loop.
  static void Dispatch();
  static void Reset();

  // The front object that takes touches there.
  static SceneObject* Hit(Vec2 position);

  struct Finger {
    int id = 0;
    Vec2 position, pressPosition, delta;
    bool down = false;  // went down in this frame
    bool up = false;    // went up in this frame
    Ref<SceneObject> pressed;
  };
  // Those that are down, or went up in this frame.
  static const std::vector<Finger>& Fingers();
  // The drag belongs to this object from now on: whoever was pressed gets its release and no click.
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
