#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game40/Game40Node.h"

namespace game40 {

class Game40Teaching : public TeachingOf<Game40Node> {
  COMPONENT(Game40Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game40
