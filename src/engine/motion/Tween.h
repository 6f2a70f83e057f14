#pragma once
#include <memory>

#include "engine/Geometry.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

namespace engine {

class Graphic;

// Moves one property of an object to a value, over some time. It begins by itself and ends with its
// object; while that is hidden it stands still, unless a routine waits for it. A newer tween of the
// same property ends the older one, without what was to follow; one that would end in the frame in
// which a newer one begins doesn't set its value any more.
//
//   Tween::Scale(*card, 1, 0.25f).From(0).With(Ease::OutBack).Then(Bind(this, &Shop::Ready));
//   co_await Tween::Opacity(Host(), 0, 0.2f);
class Tween {
  RECORD(Tween)

  Tween() = default;
  // The pivot seen from the parent's pivot, and from the object's anchors.
  static Tween Position(SceneObject& object, Vec2 to, float seconds);
  static Tween Offset(SceneObject& object, Vec2 to, float seconds);
  static Tween Size(SceneObject& object, Vec2 to, float seconds);
  static Tween Angles(SceneObject& object, Vec3 to, float seconds);
  static Tween Scale(SceneObject& object, Vec2 to, float seconds);
  static Tween Scale(SceneObject& object, float to, float seconds);
  static Tween Opacity(SceneObject& object, float to, float seconds);
  static Tween Tint(Graphic& graphic, const Color& to, float seconds);
  // Any number: `tell` gets it in every frame. It ends with the callback's owner.
  static Tween Number(float from, float to, float seconds, Callback<float> tell);

  // The value to begin with, which the object takes at once; else the one it has by then.
  Tween From(float value) { return From(value, value, value, value); }
  Tween From(Vec2 value) { return From(value.x, value.y, 0, 0); }
  Tween From(Vec3 value) { return From(value.x, value.y, value.z, 0); }
  Tween From(const Color& value) { return From(value.r, value.g, value.b, value.a); }
  Tween With(Ease ease);
  Tween Delay(float seconds);
  // So many times, or for ever; with `PingPong` each time there and back.
  Tween Loop(int times = 0);
  Tween PingPong(int times = 0);
  // Runs on while game time is slowed down or stands still.
  Tween RealTime();
  // What follows at the end, and after what already follows.
  Tween Then(Action action);
  Tween Then(const Tween& next);

  // Leaves everything where it is; nothing follows.
  void Stop();
  // Also while something that follows runs or waits.
  bool IsRunning() const;
  // For `co_await`: until it and all that follows has ended, in whatever way.
  operator Wait() const;

  struct State;

 private:
  explicit Tween(std::shared_ptr<State> state) : state_(std::move(state)) {}
  Tween From(float a, float b, float c, float d);
  State& Last() const;

  std::shared_ptr<State> state_;
};

}  // namespace engine
