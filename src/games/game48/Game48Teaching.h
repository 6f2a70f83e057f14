/*
 * Declares the tutorial that demonstrates the board before the player tries it.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game48/Game48Node.h"

namespace game48 {

class Game48Teaching : public TeachingOf<Game48Node> {
  COMPONENT(Game48Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game48
