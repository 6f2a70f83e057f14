#include "games/game22/Game22Teaching.h"

namespace game22 {

EXPOSE(Game22Teaching)

Routine Game22Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->testList, game->ticket}, 0, 3);
  Practice(902);
  co_await Try("game22.hint");
}

}  // namespace game22
