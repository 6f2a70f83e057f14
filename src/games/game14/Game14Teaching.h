/*
 * Declares the lesson for the plane game, a component with one scripted routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game14/Game14Node.h"

namespace game14 {

class Game14Teaching : public TeachingOf<Game14Node> {
  COMPONENT(Game14Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game14
