/*
 * Declares the tutorial for Game29Node; Teach is the routine that runs through it.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game29/Game29Node.h"

namespace game29 {

class Game29Teaching : public TeachingOf<Game29Node> {
  COMPONENT(Game29Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game29
