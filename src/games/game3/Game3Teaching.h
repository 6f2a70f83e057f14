#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game3/Game3Node.h"

namespace game3 {

class Game3Teaching : public TeachingOf<Game3Node> {
  COMPONENT(Game3Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // When the words have been read.
  Routine TradeSoon();
};

}  // namespace game3
