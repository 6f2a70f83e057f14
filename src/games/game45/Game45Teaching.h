/*
 * Declares the tutorial component, whose Teach routine leads a learner through a Game45Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game45/Game45Node.h"

namespace game45 {

class Game45Teaching : public TeachingOf<Game45Node> {
  COMPONENT(Game45Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game45
