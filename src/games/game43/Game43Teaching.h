/*
 * Declares the lesson about washing each garment once, played on Game43Node.
 */
#pragma once
#include "game/teaching/BaseTeaching.h"
#include "games/game43/Game43Node.h"

namespace game43 {

class Game43Teaching : public TeachingOf<Game43Node> {
  COMPONENT(Game43Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

}  // namespace game43
