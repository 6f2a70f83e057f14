#pragma once
#include "engine/Engine.h"
#include "engine/input/Pointer.h"

// Lets two fingers, or the wheel, zoom and move what lies in it. One finger is left to the game:
// whoever takes its touches asks `IsMoving()` first.
//
//   <Image name="view" clip="true"><With><ZoomView/></With><Group name="content">…</Group></Image>
class ZoomView : public Component {
  COMPONENT(ZoomView, Component)
 public:
  Ref<SceneObject> content;
  float minSize = 0.7f, maxSize = 2;
  // One finger moves it, too, unless it went down on a piece.
  bool oneFinger = false;
  // How far the content's middle may be away on each axis; it comes back when the fingers lift.
  // Zoomed in, it goes as far as its edges need to be seen.
  Vec2 reach{650, 650};

  // From the second finger until all are lifted.
  bool IsMoving() const { return isMoving_; }
  // As large as it was drawn, in the middle; before anything in it is pointed out.
  void Reset();

  unsigned Handles() const override {
    return kPinch | kWheel | (oneFinger ? kBeginDrag | kDrag : 0u);
  }
  void OnPointer(PointerEvent& event) override;
  void OnFrame() override;
  void OnDisable() override { isMoving_ = false; }

 private:
  // What lay at `from` lies at `to` afterwards: it stays under the fingers, or under the mouse.
  void Zoom(float times, Vec2 from, Vec2 to);

  bool isMoving_ = false;
};
