#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game46/Game46Node.h"

namespace game46 {

class Game46Teaching : public TeachingOf<Game46Node> {
  COMPONENT(Game46Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // The hint says so when a share was drawn that is worth something else.
  std::string TextOf(const std::string& id) const override;
};

}  // namespace game46
