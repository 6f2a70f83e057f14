#pragma once
#include "game/teaching/BaseTeaching.h"
#include "game/teaching/BaseTeachingStep.h"

// Minutes away from the screen: eyes, shoulders, and the sounds of the room. Their pages are all in
// their templates.
class Game49Teaching : public BaseTeaching {
  COMPONENT(Game49Teaching, BaseTeaching)
};
class Game51Teaching : public BaseTeaching {
  COMPONENT(Game51Teaching, BaseTeaching)
};
class Game55Teaching : public BaseTeaching {
  COMPONENT(Game55Teaching, BaseTeaching)
};

// A page that a tap ends; until then eyes or shoulders follow its line, if there is one.
class GuidedStep : public BaseTeachingStep {
  COMPONENT(GuidedStep, BaseTeachingStep)
 public:
  Optional<SceneObject> line;
  void OnStart() override;
};

class Game49Step : public GuidedStep {
  COMPONENT(Game49Step, GuidedStep)
};
class Game51Step : public GuidedStep {
  COMPONENT(Game51Step, GuidedStep)
};
class Game55Step : public GuidedStep {
  COMPONENT(Game55Step, GuidedStep)
};
