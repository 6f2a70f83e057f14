/*
 * Declares the tutorial of the colour game, whose steps run in Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game9/Game9Node.h"

namespace game9 {

class Game9Teaching : public TeachingOf<Game9Node> {
  COMPONENT(Game9Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game9
