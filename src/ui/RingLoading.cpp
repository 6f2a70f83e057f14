#include "ui/RingLoading.h"

EXPOSE(RingLoading, loadingIcon)

namespace {
constexpr float kLongest = 0.75f;  // of the whole ring
constexpr float kTurn = 90;        // degrees a second
}  // namespace

void RingLoading::OnEnable() {
  fill_ = 0;
  increaseStatu = true;
  if (loadingIcon) loadingIcon->SetFillAmount(0);
}

void RingLoading::OnAnimate() {
  if (!loadingIcon) return;
  const float passed = Clock::Delta();
  SceneObject& arc = loadingIcon->Host();
  Host().SetAngle(std::fmod(Host().Angles().z - kTurn * passed, 360.0f));
  const float before = fill_;
  fill_ = std::clamp(fill_ + (increaseStatu ? passed : -passed), 0.0f, kLongest);
  // It shrinks from its tail: the arc moves on by what it loses.
  if (!increaseStatu) arc.SetAngle(std::fmod(arc.Angles().z - (before - fill_) * 360, 360.0f));
  if (fill_ == (increaseStatu ? kLongest : 0)) increaseStatu = !increaseStatu;
  loadingIcon->SetFillAmount(fill_);
}
