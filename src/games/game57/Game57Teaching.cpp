#include "game/teaching/BaseTeaching.h"
#include "games/game57/Game57Node.h"

namespace game57 {

// Teaches to look first, and then to tap the same wells.
class Game57Teaching : public TeachingOf<Game57Node> {
  COMPONENT(Game57Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game57Teaching)

// One round with its result; nothing tells right from wrong before.
Routine Game57Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game57.rule");
  co_await ShowHow({game->board}, 2);
  co_await Try("game57.hint");
}

}  // namespace game57
