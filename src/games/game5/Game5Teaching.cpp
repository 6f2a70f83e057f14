#include "games/game5/Game5Teaching.h"

namespace game5 {

EXPOSE(Game5Teaching)

Routine Game5Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game5.bloom");
  co_await ShowHow({game->board});
  co_await Try("game5.plain");
  Practice(902);
  co_await Say("game5.turns");
  co_await Try("game5.moved");
}

}  // namespace game5
