#pragma once
#include "engine/Engine.h"

class CommonAnimation;

enum class NodeSwitchAnimationType {
  None = 0,
  MoveFromLeft = 1,
  MoveFromDown = 2,
  MoveFromRight = 3,
  Zoom = 4,
  MoveFromUp = 5
};

// Lets a panel or a window slide in or grow when it opens, and leave the same way. It fills the
// key-frame animation of its object; while that plays it starts no other.
class UISwitchAnimation : public Component {
  COMPONENT(UISwitchAnimation, Component)
 public:
  NodeSwitchAnimationType enterAnimationType = NodeSwitchAnimationType::None;
  float enterAnimationTime = 1;
  NodeSwitchAnimationType exitAnimationType = NodeSwitchAnimationType::None;
  float exitAnimationTime = 1;
  // Runs a little past the end and back.
  bool elasticAnimation = false;
  bool isSwitchAnimPlaying = false;
  Optional<CommonAnimation> switchAnimation;

  // False, without a call, while one plays. The action runs at the end, or at once when there is
  // nothing to play.
  bool PlayEnterAnimation(Action animaFinishUA);
  bool PlayExitAnimation(Action animaFinishUA);
  bool ValidEnterAnimation() const;
  bool ValidExitAnimation() const;
  void SetSwitchAnimation(NodeSwitchAnimationType type, bool isEnter, Action action);
  void PlayAnimation();
  bool IsPlaying();
  // After the animation that plays, or at once.
  void WhenIdle(Action action);
  // Without a call. The next animation begins where it always does.
  void Stop();

 private:
  void Finished();

  Action finish_, whenIdle_;
  // Where the object rests, from its anchors.
  Vec2 rest_;
  bool isAway_ = false;
};
