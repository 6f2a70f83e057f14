#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game34/Game34Node.h"

namespace game34 {

class Game34Teaching : public TeachingOf<Game34Node> {
  COMPONENT(Game34Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // The hint names the colour, or the one that was missed.
  std::string TextOf(const std::string& id) const override;
};

}  // namespace game34
