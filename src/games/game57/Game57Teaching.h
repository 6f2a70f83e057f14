/*
 * Declares the lesson for game57: a component bound to Game57Node that overrides Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game57/Game57Node.h"

namespace game57 {

class Game57Teaching : public TeachingOf<Game57Node> {
  COMPONENT(Game57Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game57
