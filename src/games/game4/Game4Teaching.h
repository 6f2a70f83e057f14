/*
 * A teaching bound to Game4Node; its one declared override, Teach, is a routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game4/Game4Node.h"

namespace game4 {

class Game4Teaching : public TeachingOf<Game4Node> {
  COMPONENT(Game4Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game4
