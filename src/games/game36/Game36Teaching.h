#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game36/Game36Node.h"

namespace game36 {

class Game36Teaching : public TeachingOf<Game36Node> {
  COMPONENT(Game36Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // The hint names the next number.
  std::string TextOf(const std::string& id) const override;
};

}  // namespace game36
