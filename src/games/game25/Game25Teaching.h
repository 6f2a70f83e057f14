/*
 * Declares the lesson played over a Game25Node, written as one routine, Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game25/Game25Node.h"

namespace game25 {

class Game25Teaching : public TeachingOf<Game25Node> {
  COMPONENT(Game25Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game25
