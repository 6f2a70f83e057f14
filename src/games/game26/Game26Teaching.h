/*
 * Declares the lesson for Game26Node, whose whole course is the routine Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game26/Game26Node.h"

namespace game26 {

class Game26Teaching : public TeachingOf<Game26Node> {
  COMPONENT(Game26Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game26
