#include "games/game40/Game40Teaching.h"

namespace game40 {

EXPOSE(Game40Teaching)

Routine Game40Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game40.rule", game->board);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Say("game40.crossing", game->tools);
  co_await Say("game40.help", game->addBtn);
  co_await Try("game40.tooMuch");
}

}  // namespace game40
