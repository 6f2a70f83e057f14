#include "games/game30/Game30Teaching.h"

namespace game30 {

EXPOSE(Game30Teaching)

Routine Game30Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game30.gate");
  co_await ShowHow({game->board}, 3);
  co_await Try("game30.hint");
  Practice(902);
  co_await Say("game30.dots");
  co_await Say("game30.cut");
  co_await Try("game30.hint");
}

}  // namespace game30
