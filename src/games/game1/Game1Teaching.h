/*
 * Declares the lesson of this game, which plays on a Game1Node in one routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game1/Game1Node.h"

namespace game1 {

class Game1Teaching : public TeachingOf<Game1Node> {
  COMPONENT(Game1Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game1
