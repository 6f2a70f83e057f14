/*
 * Slides or scales an object in and out by filling the key frames of a CommonAnimation on the same
 * object. The two play methods refuse while one runs; otherwise SetSwitchAnimation stores the end
 * action and the frames, PlayAnimation starts them, and Finished runs the action. They share
 * isSwitchAnimPlaying, which IsPlaying corrects when the key frames have stopped without a call to
 * Finished.
 */
#include "ui/UISwitchAnimation.h"

#include "ui/CommonAnimation.h"

EXPOSE(UISwitchAnimation, enterAnimationType, enterAnimationTime, exitAnimationType,
       exitAnimationTime, elasticAnimation, isSwitchAnimPlaying, switchAnimation,
       PlayEnterAnimation, PlayExitAnimation, ValidEnterAnimation, ValidExitAnimation,
       SetSwitchAnimation, PlayAnimation, IsPlaying, Stop)

bool UISwitchAnimation::ValidEnterAnimation() const {
  return enterAnimationType != NodeSwitchAnimationType::None && enterAnimationTime > 0;
}

bool UISwitchAnimation::ValidExitAnimation() const {
  return exitAnimationType != NodeSwitchAnimationType::None && exitAnimationTime > 0;
}

bool UISwitchAnimation::PlayEnterAnimation(Action animaFinishUA) {
  // Asking may itself finish a stalled animation and run its end action before this goes on.
  if (IsPlaying()) return false;
  if (ValidEnterAnimation()) {
    SetSwitchAnimation(enterAnimationType, true, std::move(animaFinishUA));
    PlayAnimation();
  } else {
    animaFinishUA();
  }
  return true;
}

bool UISwitchAnimation::PlayExitAnimation(Action animaFinishUA) {
  if (IsPlaying()) return false;
  if (ValidExitAnimation()) {
    SetSwitchAnimation(exitAnimationType, false, std::move(animaFinishUA));
    PlayAnimation();
  } else {
    animaFinishUA();
  }
  return true;
}

void UISwitchAnimation::SetSwitchAnimation(NodeSwitchAnimationType type, bool isEnter,
                                           Action action) {
  if (IsPlaying()) return;
  if (!switchAnimation) switchAnimation = Host().GetOrAdd<CommonAnimation>();
  CommonAnimation& animation = *switchAnimation;
  animation.Clear();
  animation.isPlayOnDisable = true;
  animation.easeOut = true;
  animation.easeIn = !isEnter;
  if (type == NodeSwitchAnimationType::None) {
    action();
    return;
  }
  finish_ = std::move(action);

  // After an exit or a Stop the object may stand off its place or at another scale. It goes back
  // first, or rest_ would take that for the resting place.
  if (isAway_) {
    Host().SetOffset(rest_);
    Host().SetScale(1);
  }
  rest_ = Host().Offset();  // its content may have moved it since the last time
  isAway_ = !isEnter;
  const float time = isEnter ? enterAnimationTime : exitAnimationTime;
  const Vec2 canvas = Stage::CanvasSize();
  Vec2 away;
  switch (type) {
    case NodeSwitchAnimationType::MoveFromLeft:
      away = {-canvas.x, 0};
      break;
    case NodeSwitchAnimationType::MoveFromRight:
      away = {canvas.x, 0};
      break;
    case NodeSwitchAnimationType::MoveFromDown:
      away = {0, -canvas.y};
      break;
    case NodeSwitchAnimationType::MoveFromUp:
      away = {0, canvas.y};
      break;
    default:
      animation.scale = true;
      animation.scaleTime = time;
      animation.scaleList = {{0, 0, 0}, {1, 1, 1}};
      if (elasticAnimation)
        animation.scaleList.insert(++animation.scaleList.begin(), {1.1f, 1.1f, 1.1f});
      // Leaving plays the same keys backwards: the elastic 0, 1.1, 1 becomes 1, 1.1, 0.
      if (!isEnter) std::reverse(animation.scaleList.begin(), animation.scaleList.end());
      return;
  }
  const auto key = [&](float part) {
    return Vec3{rest_.x + away.x * part, rest_.y + away.y * part};
  };
  animation.point = true;
  animation.pointTime = time;
  animation.caSpace = CASpace::RectTransformSelf;
  animation.pointList = {key(1), key(0)};
  // With a canvas 1000 wide and a move from the left, away.x is -1000, so this key lies 30 to the
  // right of the resting place.
  if (elasticAnimation) animation.pointList.insert(++animation.pointList.begin(), key(-0.03f));
  if (!isEnter) std::reverse(animation.pointList.begin(), animation.pointList.end());
}

void UISwitchAnimation::PlayAnimation() {
  if (!switchAnimation || IsPlaying()) return;
  isSwitchAnimPlaying = true;
  switchAnimation->PlayTo(true, Bind(this, &UISwitchAnimation::Finished));
}

bool UISwitchAnimation::IsPlaying() {
  // Somebody else used or stopped the key frames: without this the panel could never be closed.
  if (isSwitchAnimPlaying && (!switchAnimation || !switchAnimation->IsPlaying())) Finished();
  return isSwitchAnimPlaying;
}

void UISwitchAnimation::Finished() {
  // The flag falls before the action runs, so the action can start the next animation. In that
  // case whenIdle_ is kept until that one ends.
  isSwitchAnimPlaying = false;
  std::exchange(finish_, nullptr)();
  if (!isSwitchAnimPlaying) std::exchange(whenIdle_, nullptr)();
}

void UISwitchAnimation::Stop() {
  finish_ = whenIdle_ = nullptr;
  // Stopped halfway, the object may stand anywhere between its keys, so the next
  // SetSwitchAnimation has to put it back.
  if (std::exchange(isSwitchAnimPlaying, false)) isAway_ = true;
  if (switchAnimation) switchAnimation->Clear();
}

void UISwitchAnimation::WhenIdle(Action action) {
  // There is room for one waiting action: a later one replaces it.
  if (IsPlaying())
    whenIdle_ = std::move(action);
  else
    action();
}
