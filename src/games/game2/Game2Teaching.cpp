#include "games/game2/Game2Teaching.h"

namespace game2 {

EXPOSE(Game2Teaching)

Routine Game2Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901, "game2.alone");
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game2.hint");
}

}  // namespace game2
