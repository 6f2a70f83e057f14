/*
 * Declares the tutorial of game20, which works on a `Game20Node` in the coroutine `Teach`.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game20/Game20Node.h"

namespace game20 {

class Game20Teaching : public TeachingOf<Game20Node> {
  COMPONENT(Game20Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game20
