/*
 * Keeps a hint shaking: the end of each shake replaces the waiting routine with a new three-second
 * one, which plays the hint again if it still exists.
 */
#include "game/teaching/TeachingStep.h"

#include "ui/CommonAnimation.h"

EXPOSE(TeachingStep, trigger)

void TeachingStep::Invite(CommonAnimation& hint) {
  hint.angleEndAction = Bind(this, [this, shaken = Ref<CommonAnimation>(&hint)] {
    resting_.Stop();
    resting_ = Start(Wait(3, Bind(this, [shaken] {
                            if (shaken) shaken->Play();
                          })));
  });
  hint.Play();
}

Routine TeachingStep::Wait(double seconds, Action action) {
  co_await RealSeconds(seconds);
  if (action) action();
}
