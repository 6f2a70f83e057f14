#include "game/kit/ZoomView.h"

#include "game/kit/GamePiece.h"
#include "game/kit/RestingFingers.h"

EXPOSE(ZoomView, content, minSize, maxSize, oneFinger, reach, IsMoving, Reset)

void ZoomView::Reset() {
  content->SetScale(1);
  content->SetPosition({});
  isMoving_ = false;
}

void ZoomView::Zoom(float more) {
  content->SetScale(std::clamp(content->Scale().x + more, minSize, maxSize));
}

void ZoomView::OnPointer(PointerEvent& event) {
  if (event.kind == kBeginDrag) {
    event.refused = event.pressed && event.pressed->Get<GamePiece>();
    return;
  }
  if (event.kind == kDrag) {
    content->SetPosition(content->Position() + event.delta);
    return;
  }
  if (event.kind == kWheel) {
    // What lies under the mouse stays there: with it alone the content can't be moved.
    constexpr float kNotch = 0.15f;
    const Vec2 under = content->ToLocal(event.position);
    Zoom(event.wheel.y * kNotch);
    content->SetWorldPosition(content->WorldPosition() + event.position - content->ToWorld(under));
    return;
  }
  constexpr float kForEachUnit = 0.001f;
  isMoving_ = true;
  std::vector<Vec2> fingers;
  for (const Pointers::Finger& finger : Pointers::Fingers())
    if (!finger.up) fingers.push_back(finger.position);
  if (fingers.size() != 2) return;
  const float apart = Distance(fingers[0], fingers[1]);
  Zoom((apart - apart / event.pinch) * kForEachUnit);
  content->SetPosition(content->Position() + event.delta);
}

void ZoomView::OnFrame() {
  const size_t fingers = FingersOn(Host()).size();
  if (fingers > 1) isMoving_ = true;
  if (fingers > 1) return;
  if (fingers == 0) isMoving_ = false;
  const Vec2 place = content->Position();
  const Vec2 kept{std::clamp(place.x, -reach, reach), std::clamp(place.y, -reach, reach)};
  if (kept != place) content->SetPosition(kept);
}
