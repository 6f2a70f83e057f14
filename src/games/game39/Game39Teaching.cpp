#include "games/game39/Game39Teaching.h"

namespace game39 {

EXPOSE(Game39Teaching)

Routine Game39Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice();
  co_await Say("game39.free", game->board);
  game->SetTask("game39.pick");
  co_await ShowHow();
}

}  // namespace game39
