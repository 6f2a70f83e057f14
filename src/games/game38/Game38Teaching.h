/*
 * Declares the tutorial component for Game38Node, whose steps run as the routine Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game38/Game38Node.h"

namespace game38 {

class Game38Teaching : public TeachingOf<Game38Node> {
  COMPONENT(Game38Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game38
