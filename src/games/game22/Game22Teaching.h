/*
 * Declares the lesson of the ticket game, whose whole course is the coroutine Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game22/Game22Node.h"

namespace game22 {

class Game22Teaching : public TeachingOf<Game22Node> {
  COMPONENT(Game22Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game22
