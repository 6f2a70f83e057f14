/*
 * Declares the lesson played on Game11Node; Teach runs it as one routine.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game11/Game11Node.h"

namespace game11 {

class Game11Teaching : public TeachingOf<Game11Node> {
  COMPONENT(Game11Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game11
