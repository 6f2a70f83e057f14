#include "games/game17/Game17Teaching.h"

namespace game17 {

EXPOSE(Game17Teaching)

Routine Game17Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game17.hint");
}

}  // namespace game17
