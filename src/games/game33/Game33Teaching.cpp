#include "games/game33/Game33Teaching.h"

namespace game33 {

EXPOSE(Game33Teaching)

Routine Game33Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game33.look", game->board);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game33.hint");
}

}  // namespace game33
