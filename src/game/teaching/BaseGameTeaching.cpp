/*
 * Collects the children of a template as pages when it wakes, links each to the page after it, and
 * can show one of them again.
 */
#include "game/teaching/BaseGameTeaching.h"

#include "game/teaching/GameTeachStep.h"
#include "game/teaching/GameTeachingNode.h"

EXPOSE(BaseGameTeaching, StepNode, steps, GetSteps, RepStep, OnClickSkip)

void BaseGameTeaching::OnWake() {
  HOTFIX();
  SetUp();
  GetSteps();
}

void BaseGameTeaching::GetSteps() {
  HOTFIX();
  steps.clear();
  Ref<GameTeachStep> before;
  for (SceneObject* child : StepNode->Children()) {
    Ref<GameTeachStep> step = child->Get<GameTeachStep>();
    // A child without the step component still takes a slot, so that indexes here match those of
    // the children.
    steps.push_back(step);
    if (!step) continue;
    step->Main = this;
    if (before && !before->nextStep) before->nextStep = step.Get();
    before = step;
  }
}

void BaseGameTeaching::RepStep(int step) {
  HOTFIX(step);
  if (step < 0 || step >= static_cast<int>(steps.size())) return;
  if (const auto& page = steps[static_cast<size_t>(step)]) page->SetActive(true);
}
