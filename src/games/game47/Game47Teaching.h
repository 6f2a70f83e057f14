#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game47/Game47Node.h"

namespace game47 {

class Game47Teaching : public TeachingOf<Game47Node> {
  COMPONENT(Game47Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  // A burnt dish has a hint of its own.
  std::string TextOf(const std::string& id) const override;
};

}  // namespace game47
