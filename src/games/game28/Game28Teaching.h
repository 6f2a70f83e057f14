#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game28/Game28Node.h"

namespace game28 {

class Game28Teaching : public TeachingOf<Game28Node> {
  COMPONENT(Game28Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game28
