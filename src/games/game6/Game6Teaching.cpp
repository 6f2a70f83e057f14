#include "games/game6/Game6Teaching.h"

namespace game6 {

EXPOSE(Game6Teaching)

Routine Game6Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game6.cushions");
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game6.hint");
}

}  // namespace game6
