#include "games/game4/Game4Teaching.h"

namespace game4 {

EXPOSE(Game4Teaching)

Routine Game4Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->ground});
  Practice(902, "game4.runs");
  co_await Try("game4.runs");
  Practice(903);
  co_await Offer("game4.switch", game->bottom);
  co_await ShowHow({game->ground});
  Practice(904);
  co_await Try("game4.hint");
}

}  // namespace game4
