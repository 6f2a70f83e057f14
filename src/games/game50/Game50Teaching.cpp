#include "games/game50/Game50Teaching.h"

namespace game50 {

EXPOSE(Game50Teaching)

Routine Game50Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->view});
  Practice(902);
  co_await Offer("game50.turns", game->angleBtn);
  co_await Try("game50.hint");
}

}  // namespace game50
