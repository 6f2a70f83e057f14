#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game40/Game40Node.h"

namespace game40 {

class Game40Teaching : public TeachingOf<Game40Node> {
  COMPONENT(Game40Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // Who is stuck hears of the tools, one after the other.
  std::string TextOf(const std::string& id) const override;

 private:
  mutable int hints_ = 0;
};

}  // namespace game40
