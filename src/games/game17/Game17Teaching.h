/*
 * Declares the lesson for Game17Node, whose steps run one after another in Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game17/Game17Node.h"

namespace game17 {

class Game17Teaching : public TeachingOf<Game17Node> {
  COMPONENT(Game17Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game17
