#pragma once
#include "engine/input/Pointer.h"
#include "engine/scene/Component.h"

namespace engine {

// Moves `content` behind `viewport`: with the finger, on by itself when let go, elastic at the
// ends. Once it takes over a drag, the row under the finger gets its release and no click.
// Subclasses may override the drag handlers and call these.
class ScrollView : public Component {
  COMPONENT(ScrollView, Component)
 public:
  Event<Vec2> onChanged;  // the position, after every move

  Ref<SceneObject> content;
  Optional<SceneObject> viewport;  // without one: this object
  bool horizontal = false, vertical = true;
  bool elastic = true;
  bool inertia = true;

  // In units a second; may be set.
  Vec2 Speed() const { return speed_; }
  void SetSpeed(Vec2 speed) { speed_ = speed; }
  void Stop() { speed_ = {}; }
  // 0 at the left and at the bottom, 1 at the right and at the top; beyond while pulled.
  Vec2 Position() const;
  void SetPosition(Vec2 position);
  bool IsDragged() const { return finger_ >= 0; }
  // How far the content is pulled past its ends.
  Vec2 Overshoot() const;

  virtual void OnBeginDrag(PointerEvent& event);
  virtual void OnDrag(PointerEvent& event);
  virtual void OnEndDrag(PointerEvent& event);

  unsigned Handles() const override { return kPress | kBeginDrag | kDrag | kEndDrag | kWheel; }
  void OnPointer(PointerEvent& event) override;
  void OnDisable() override;
  void OnAnimate() override;
  void Changed() override;

 protected:
  SceneObject& View() const;
  void MoveContent(Vec2 offset);

 private:
  Vec2 speed_, startOffset_, startPointer_;
  int finger_ = -1;
};

}  // namespace engine
