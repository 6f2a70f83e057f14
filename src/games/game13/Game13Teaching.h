/*
 * Declares the lesson for the stall game, a component with one scripted routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game13/Game13Node.h"

namespace game13 {

class Game13Teaching : public TeachingOf<Game13Node> {
  COMPONENT(Game13Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game13
