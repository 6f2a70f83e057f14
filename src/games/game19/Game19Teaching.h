#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game19/Game19Node.h"

namespace game19 {

class Game19Teaching : public TeachingOf<Game19Node> {
  COMPONENT(Game19Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // Everybody waits while the player reads.
  Routine Explain();
};

}  // namespace game19
