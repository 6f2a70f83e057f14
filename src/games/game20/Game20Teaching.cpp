#include "games/game20/Game20Teaching.h"

namespace game20 {

EXPOSE(Game20Teaching)

Routine Game20Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board}, 2);
  co_await Say("game20.fields", game->board);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game20.hint");
}

}  // namespace game20
