// Only scripts use this; the app's own tutorials are a `BaseTeaching`.
#pragma once
#include <vector>

#include "game/teaching/TeachingRoot.h"

class GameTeachStep;

// A tutorial from a template: pages that know the one after them, which is the next child unless
// they name another.
class BaseGameTeaching : public TeachingRoot {
  COMPONENT(BaseGameTeaching, TeachingRoot)
 public:
  Ref<SceneObject> StepNode;  // each child is a page; only the first is shown
  std::vector<Ref<GameTeachStep>> steps;

  void GetSteps();
  // Shows that page again.
  void RepStep(int step);
  void OnClickSkip() { End(); }

  void OnWake() override;
};
