#include "games/game4/Game4Teaching.h"

namespace game4 {

EXPOSE(Game4Teaching)

Routine Game4Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->clues->Children().front()->Get<Game4Answer>()});
  Practice(902);
  co_await Say("game4.runs");
  co_await Try("game4.runs");
  Practice(903);
  co_await Say("game4.switch", game->bottom);
  co_await ShowHow();
  Practice(904);
  co_await Try("game4.hint");
}

}  // namespace game4
