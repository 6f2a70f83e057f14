#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game28/Game28Node.h"

namespace game28 {

class Game28Teaching : public TeachingOf<Game28Node> {
  COMPONENT(Game28Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The finger shows it until the player has done it.
  Routine Follow(Game28Node::Lesson lesson);
};

}  // namespace game28
