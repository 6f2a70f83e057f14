/*
 * Declares the tutorial component that works on a Game24Node, with Teach as its coroutine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game24/Game24Node.h"

namespace game24 {

class Game24Teaching : public TeachingOf<Game24Node> {
  COMPONENT(Game24Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game24
