/*
 * A teaching bound to Game39Node; its one override, Teach, is a routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game39/Game39Node.h"

namespace game39 {

class Game39Teaching : public TeachingOf<Game39Node> {
  COMPONENT(Game39Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game39
