/*
 * Runs one page of a clicked tutorial: `Init` stores whether and how it may end, a tap on the
 * trigger ends it, and then either the callback runs or the next page opens.
 */
#include "game/teaching/BaseTeachingStep.h"

#include "game/teaching/BaseTeaching.h"
#include "ui/CommonAnimation.h"
#include "ui/PointerListener.h"

EXPOSE(BaseTeachingStep, Index, NextTipCa, teaching, isCan, callback, Init, SetIsCan, OnClieckEnd,
       Next, Delay)

void BaseTeachingStep::Init(bool mayGo, Action action, bool isNeed) {
  HOTFIX(mayGo, action, isNeed);
  isBegun_ = true;
  isCan = mayGo;
  callback = std::move(action);
  SetIsCan();
  if (isNeed) PointerListener::SetClick(trigger, this, &BaseTeachingStep::OnClieckEnd);
}

void BaseTeachingStep::Changed() {
  if (isBegun_) SetIsCan();
}

void BaseTeachingStep::SetIsCan() {
  HOTFIX();
  if (!isCan || !NextTipCa) return;
  NextTipCa->SetActive(true);
  Invite(*NextTipCa);
}

void BaseTeachingStep::OnClieckEnd() {
  HOTFIX();
  // Clearing the flag first lets a double tap go on only once.
  if (!std::exchange(isCan, false)) return;
  if (callback)
    callback();
  else
    Next();
}

void BaseTeachingStep::Next() {
  HOTFIX();
  SetActive(false);
  if (teaching) teaching->ShowNextStep(Index + 1);
}
