/*
 * Declares the lesson for Game21Node, with all its steps in one routine, Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game21/Game21Node.h"

namespace game21 {

class Game21Teaching : public TeachingOf<Game21Node> {
  COMPONENT(Game21Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game21
