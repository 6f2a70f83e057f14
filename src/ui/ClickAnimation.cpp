#include "ui/ClickAnimation.h"

#include "ui/PointerListener.h"

EXPOSE(ClickAnimation, isZoom, isGradient, zoomScale, defaultVt)

namespace {
constexpr float kSpeed = 9;  // the whole way in a ninth of a second
}

void ClickAnimation::OnStart() {
  auto* listener = Host().GetOrAdd<PointerListener>();
  listener->onDown.Add(this, [this] { Press(true); });
  listener->onUp.Add(this, [this] { Press(false); });
}

void ClickAnimation::Press(bool isPressed) {
  if (!isZoom) return;
  isDown = isPressed;
  isPlaying = isGradient;
  // A short tap is seen, too: the way back begins at the small end.
  lerpT = isPressed ? 0.0f : 1.0f;
  if (!isGradient) Host().SetScale(Vec2{defaultVt.x, defaultVt.y} * (isPressed ? zoomScale : 1));
}

void ClickAnimation::OnDisable() {
  if (isDown || isPlaying) Host().SetScale({defaultVt.x, defaultVt.y});
  isDown = isPlaying = false;
}

void ClickAnimation::OnAnimate() {
  if (!isPlaying) return;
  lerpT = std::clamp(lerpT + (isDown ? kSpeed : -kSpeed) * Clock::RealDelta(), 0.0f, 1.0f);
  Host().SetScale(Vec2{defaultVt.x, defaultVt.y} * Lerp(1.0f, zoomScale, lerpT));
  isPlaying = lerpT != (isDown ? 1.0f : 0.0f);
}
