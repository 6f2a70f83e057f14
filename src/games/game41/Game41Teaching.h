/*
 * Declares the lesson that leads a player through the linked blocks of Game41Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game41/Game41Node.h"

namespace game41 {

class Game41Teaching : public TeachingOf<Game41Node> {
  COMPONENT(Game41Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game41
