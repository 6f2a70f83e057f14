#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game30/Game30Node.h"

namespace game30 {

class Game30Teaching : public TeachingOf<Game30Node> {
  COMPONENT(Game30Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The finger shows it until the player has done it.
  Routine Follow(Game30Node::Lesson lesson);
};

}  // namespace game30
