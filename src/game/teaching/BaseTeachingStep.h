#pragma once
#include "game/teaching/TeachingStep.h"

class BaseTeaching;

// A page that knows its place among the `gameSteps` of its tutorial. Set `isCan` when the player
// may go on.
class BaseTeachingStep : public TeachingStep {
  COMPONENT(BaseTeachingStep, TeachingStep)
 public:
  int Index = 0;
  Optional<CommonAnimation> NextTipCa;
  Optional<BaseTeaching> teaching;
  bool isCan = false;
  Action callback;  // in place of the next page

  // When the page begins; with `isNeed` a tap on the trigger ends it.
  virtual void Init(bool isCan, Action callback, bool isNeed);
  void SetIsCan();
  void OnClieckEnd();
  void Next();
  void Delay(float time, Action action) { (void)Start(Wait(time, std::move(action))); }

  void Changed() override;  // a script has written `isCan`

 private:
  bool isBegun_ = false;
};
