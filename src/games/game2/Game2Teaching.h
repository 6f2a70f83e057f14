/*
 * Declares the tutorial of game2, which works on a `Game2Node` in the coroutine `Teach`.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game2/Game2Node.h"

namespace game2 {

class Game2Teaching : public TeachingOf<Game2Node> {
  COMPONENT(Game2Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game2
