/*
 * Declares the tutorial for Game33Node, whose whole lesson runs in one routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game33/Game33Node.h"

namespace game33 {

class Game33Teaching : public TeachingOf<Game33Node> {
  COMPONENT(Game33Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game33
