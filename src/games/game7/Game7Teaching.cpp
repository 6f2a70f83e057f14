#include "game/teaching/BaseTeaching.h"
#include "games/game7/Game7Node.h"

namespace game7 {

// Teaches to remember the rocks before a course is drawn.
class Game7Teaching : public TeachingOf<Game7Node> {
  COMPONENT(Game7Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game7Teaching)

Routine Game7Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game7.appear");
  co_await ShowHow({game->board});
  co_await Try("game7.hidden");
  Practice(902);
  co_await Say("game7.turns");
  co_await Try("game7.moved");
}

}  // namespace game7
