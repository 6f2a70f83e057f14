/*
 * Declares the lesson that is played on a Game27Node through its Teach routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game27/Game27Node.h"

namespace game27 {

class Game27Teaching : public TeachingOf<Game27Node> {
  COMPONENT(Game27Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game27
