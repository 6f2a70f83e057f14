/*
 * Declares the tutorial that Teach plays step by step on a Game10Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game10/Game10Node.h"

namespace game10 {

class Game10Teaching : public TeachingOf<Game10Node> {
  COMPONENT(Game10Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game10
