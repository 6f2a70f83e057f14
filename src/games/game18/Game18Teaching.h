/*
 * Declares the lesson for Game18Node, whose steps run one after another in Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game18/Game18Node.h"

namespace game18 {

class Game18Teaching : public TeachingOf<Game18Node> {
  COMPONENT(Game18Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game18
