#include "games/game19/Game19Teaching.h"

namespace game19 {

EXPOSE(Game19Teaching)

Routine Game19Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  (void)Start(Explain());
  co_await ShowHow({game->station});
  Practice(902);
  co_await Try("game19.hint");
}

Routine Game19Teaching::Explain() {
  co_await Until([this] { return game->Aboard() > 0; });
  game->isPaused = true;
  co_await Say("game19.first");
  game->isPaused = false;
}

}  // namespace game19
