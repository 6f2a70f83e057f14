/*
 * Declares the tutorial component, whose Teach routine leads a learner through a Game44Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game44/Game44Node.h"

namespace game44 {

class Game44Teaching : public TeachingOf<Game44Node> {
  COMPONENT(Game44Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game44
