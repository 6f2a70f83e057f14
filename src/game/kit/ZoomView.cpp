/*
 * Scales and moves `content` under the view: `OnPointer` follows the gestures, and `OnFrame`
 * brings the content back within its limits once fewer than two fingers are down.
 */
#include "game/kit/ZoomView.h"

#include "game/kit/GamePiece.h"
#include "game/kit/RestingFingers.h"

EXPOSE(ZoomView, content, minSize, maxSize, oneFinger, reach, IsMoving, Reset)

void ZoomView::Reset() {
  content->SetScale(1);
  content->SetPosition({});
}

void ZoomView::Zoom(float times, Vec2 from, Vec2 to) {
  // The point under the fingers, in the content's own units. Scaling shifts it in the world, and
  // the last line moves the content by just that much.
  const Vec2 held = content->ToLocal(from);
  content->SetScale(std::clamp(content->Scale().x * times, minSize, maxSize));
  content->SetWorldPosition(content->WorldPosition() + to - content->ToWorld(held));
}

void ZoomView::OnPointer(PointerEvent& event) {
  if (event.kind == kBeginDrag) {
    event.refused = event.pressed && event.pressed->Get<GamePiece>();
    return;
  }
  if (event.kind == kDrag) {
    content->SetWorldPosition(content->WorldPosition() + event.delta);
    return;
  }
  if (event.kind == kWheel) {
    constexpr float kNotch = 1.15f;
    Zoom(std::pow(kNotch, event.wheel.y), event.position, event.position);
    return;
  }
  isMoving_ = true;
  Zoom(event.pinch, event.position - event.delta, event.position);
}

void ZoomView::OnFrame() {
  const size_t fingers = FingersOn(Host()).size();
  if (fingers > 1) isMoving_ = true;
  if (fingers > 1) return;
  // One finger left over from a pinch keeps `isMoving_` set, though the limits below hold again.
  if (fingers == 0) isMoving_ = false;
  const Vec2 place = content->Position();
  // Half of what sticks out: 800 wide at scale 2 gives 400. Below scale 1 it is negative, and
  // `reach` wins.
  const Vec2 overhang = Host().Size() * ((content->Scale().x - 1) / 2);
  const Vec2 most{std::max(reach.x, overhang.x), std::max(reach.y, overhang.y)};
  const Vec2 kept{std::clamp(place.x, -most.x, most.x), std::clamp(place.y, -most.y, most.y)};
  if (kept != place) content->SetPosition(kept);
}
