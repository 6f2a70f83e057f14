/*
 * Declares the tutorial component for Game37Node, whose steps run as the routine Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game37/Game37Node.h"

namespace game37 {

class Game37Teaching : public TeachingOf<Game37Node> {
  COMPONENT(Game37Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game37
