#include "game/teaching/BaseTeaching.h"
#include "games/game22/Game22Node.h"

namespace game22 {

// Teaches to look at the tickets first, and then to fill in what is missing.
class Game22Teaching : public TeachingOf<Game22Node> {
  COMPONENT(Game22Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game22Teaching)

Routine Game22Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->testList, game->ticket}, 0, 3);
  Practice(902);
  co_await Try("game22.hint");
}

}  // namespace game22
