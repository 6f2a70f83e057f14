/*
 * Declares the guided lesson that plays on a Game16Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game16/Game16Node.h"

namespace game16 {

class Game16Teaching : public TeachingOf<Game16Node> {
  COMPONENT(Game16Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game16
