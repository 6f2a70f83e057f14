/*
 * Declares the tutorial of the rock game, a routine played on Game7Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game7/Game7Node.h"

namespace game7 {

class Game7Teaching : public TeachingOf<Game7Node> {
  COMPONENT(Game7Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game7
