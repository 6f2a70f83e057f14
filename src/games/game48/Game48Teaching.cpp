#include "games/game48/Game48Teaching.h"

namespace game48 {

EXPOSE(Game48Teaching)

Routine Game48Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->looksAgain = true;
  game->roundEnds = RoundEnd::Right;
  Practice(901);
  co_await ShowHow({game->board}, 0, 3);
  co_await Try("game48.hint");
}

}  // namespace game48
