#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game32/Game32Node.h"

namespace game32 {

class Game32Teaching : public TeachingOf<Game32Node> {
  COMPONENT(Game32Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The window goes with the shown finger, until the player's own one comes.
  Routine Slide();
};

}  // namespace game32
