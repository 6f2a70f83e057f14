/*
 * Declares the lesson for this game, whose steps run as one routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game35/Game35Node.h"

namespace game35 {

class Game35Teaching : public TeachingOf<Game35Node> {
  COMPONENT(Game35Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game35
