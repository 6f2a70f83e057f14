/*
 * Declares the lesson that runs as one routine, `Teach`, on a `Game23Node`.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game23/Game23Node.h"

namespace game23 {

class Game23Teaching : public TeachingOf<Game23Node> {
  COMPONENT(Game23Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game23
