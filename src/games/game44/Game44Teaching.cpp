#include "game/teaching/BaseTeaching.h"
#include "games/game44/Game44Node.h"

namespace game44 {

// Teaches to fill the blanks so that every row and column adds up.
class Game44Teaching : public TeachingOf<Game44Node> {
  COMPONENT(Game44Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game44Teaching)

Routine Game44Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  Practice(902, "game44.green");
  co_await Try("game44.mend");
}

}  // namespace game44
