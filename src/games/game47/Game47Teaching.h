#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game47/Game47Node.h"

namespace game47 {

class Game47Teaching : public TeachingOf<Game47Node> {
  COMPONENT(Game47Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game47
