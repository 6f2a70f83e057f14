/*
 * Declares the tutorial of game31, whose Teach routine plays on a Game31Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game31/Game31Node.h"

namespace game31 {

class Game31Teaching : public TeachingOf<Game31Node> {
  COMPONENT(Game31Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game31
