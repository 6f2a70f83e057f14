/*
 * Declares the lesson on Game12Node; besides Teach it overrides TextOf, so a hint can fit the last
 * tap.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game12/Game12Node.h"

namespace game12 {

class Game12Teaching : public TeachingOf<Game12Node> {
  COMPONENT(Game12Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  std::string TextOf(const std::string& id) const override;
};

}  // namespace game12
