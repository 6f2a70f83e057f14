#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game52/Game52Node.h"

namespace game52 {

class Game52Teaching : public TeachingOf<Game52Node> {
  COMPONENT(Game52Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game52
