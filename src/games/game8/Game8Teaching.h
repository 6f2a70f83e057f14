#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game8/Game8Node.h"

namespace game8 {

class Game8Teaching : public TeachingOf<Game8Node> {
  COMPONENT(Game8Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  // A bar rises under the shown finger, too.
  void OnFrame() override;
};

}  // namespace game8
