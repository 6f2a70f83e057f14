/*
 * Declares the guided lesson that plays on a Game15Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game15/Game15Node.h"

namespace game15 {

class Game15Teaching : public TeachingOf<Game15Node> {
  COMPONENT(Game15Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game15
