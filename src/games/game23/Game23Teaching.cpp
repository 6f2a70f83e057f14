#include "games/game23/Game23Teaching.h"

namespace game23 {

EXPOSE(Game23Teaching)

Routine Game23Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Say("game23.turns");
  co_await ShowHow({game->board});
  Practice(903);
  co_await Say("game23.fox");
  co_await Try("game23.fox");
}

}  // namespace game23
