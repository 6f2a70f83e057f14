#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game53/Game53Node.h"

namespace game53 {

class Game53Teaching : public TeachingOf<Game53Node> {
  COMPONENT(Game53Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game53
