#include "game/teaching/BaseTeaching.h"
#include "game/teaching/BaseTeachingStep.h"

// A minute away from the screen: pages without a game behind them.
class Game42Teaching : public BaseTeaching {
  COMPONENT(Game42Teaching, BaseTeaching)
};

// A page that a tap ends.
class Game42Step : public BaseTeachingStep {
  COMPONENT(Game42Step, BaseTeachingStep)
 public:
  void OnStart() override { Init(true, nullptr, true); }
};

EXPOSE(Game42Teaching)
EXPOSE(Game42Step)
