#include "games/game44/Game44Teaching.h"

namespace game44 {

EXPOSE(Game44Teaching)

Routine Game44Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  Practice(902, "game44.green");
  co_await Try("game44.mend");
}

}  // namespace game44
