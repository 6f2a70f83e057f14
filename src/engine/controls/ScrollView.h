#pragma once
#include <array>

#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"

namespace engine {

// Moves `content` behind `viewport`: with the finger, on by itself when let go, elastic at the
// ends. Once it takes over a drag, the row under the finger gets its release and no click. A drag
// across its direction is left to the views around it. Subclasses may override the drag handlers
// and call these. Content that is smaller than the view rests where its anchors hold it.
class ScrollView : public Component {
  COMPONENT(ScrollView, Component)
 public:
  // The position, once in each frame in which the content, its size or the view's has changed,
  // whoever changed it.
  Event<Vec2> onChanged;

  Ref<SceneObject> content;
  Optional<SceneObject> viewport;  // without one: this object
  bool horizontal = false, vertical = true;
  bool elastic = true;
  bool inertia = true;

  // In units a second; may be set.
  Vec2 Speed() const { return speed_; }
  void SetSpeed(Vec2 speed) { speed_ = speed; }
  void Stop() { speed_ = wheel_ = {}; }
  // 0 at the left and at the bottom, 1 at the right and at the top; beyond while pulled.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  // Scrolls no further than it takes to see this object, which lies in the content: at once, or
  // sliding there.
  void BringIntoSight(const SceneObject& object, bool slides = false);
  bool IsDragged() const { return finger_ >= 0; }
  // How far the content is pulled past its ends, as the position is: up and right are positive. It
  // moves that far to come back.
  Vec2 Overshoot() const;

  virtual void OnBeginDrag(PointerEvent& event);
  virtual void OnDrag(PointerEvent& event);
  virtual void OnEndDrag(PointerEvent& event);

  unsigned Handles() const override { return kTouch | kBeginDrag | kDrag | kEndDrag | kWheel; }
  void OnPointer(PointerEvent& event) override;
  void OnWake() override;
  void OnDisable() override;
  void OnAnimate() override;

 protected:
  SceneObject& View() const;
  void MoveContent(Vec2 offset);

 private:
  // The content's box as the view sees it.
  Rect ContentRect() const;
  bool Scrolls(int axis) const { return axis == 0 ? horizontal : vertical; }
  void Roll(PointerEvent& event);
  void Glide(int axis, float seconds, Vec2& move);
  void Measure(float seconds);

  Vec2 speed_, wheel_;              // `wheel_`: the way still to go for the wheel, or to an object
  Vec2 startPlace_, startPointer_;  // of the drag, in the view
  int finger_ = -1;
  // What was told last.
  Rect told_{NAN, NAN, NAN, NAN};
  Vec2 toldView_;
  // Where the content was in the last frames of a drag, and how long they took.
  struct Sample {
    Vec2 place;
    float seconds = 0;
  };
  std::array<Sample, 8> samples_;
};

}  // namespace engine
