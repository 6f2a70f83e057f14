#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game50/Game50Node.h"

namespace game50 {

class Game50Teaching : public TeachingOf<Game50Node> {
  COMPONENT(Game50Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  void OnFrame() override;
};

}  // namespace game50
