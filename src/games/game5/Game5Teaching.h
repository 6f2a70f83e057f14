/*
 * Declares the lesson of the pond game, which runs through its routine Teach.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game5/Game5Node.h"

namespace game5 {

class Game5Teaching : public TeachingOf<Game5Node> {
  COMPONENT(Game5Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game5
