#pragma once
#include "engine/Engine.h"

class CommonAnimation;

// A page of a tutorial that is clicked through. As soon as the player may go on, its hint shakes,
// rests for three seconds and shakes again; then a tap on the trigger counts.
class TeachingStep : public Component {
  COMPONENT(TeachingStep, Component)
 public:
  Optional<SceneObject> trigger;

 protected:
  void Invite(CommonAnimation& hint);
  void StopInviting() { resting_.Stop(); }
  // In real time; ends with the page.
  Routine Wait(double seconds, Action action);

 private:
  Routine resting_;
};
