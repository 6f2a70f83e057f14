#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game6/Game6Node.h"

namespace game6 {

class Game6Teaching : public TeachingOf<Game6Node> {
  COMPONENT(Game6Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // Gives the answer by itself once the finger has shown it.
  Routine PlayItself();
};

}  // namespace game6
