#include "games/game50/Game50Teaching.h"

namespace game50 {

EXPOSE(Game50Teaching)

Routine Game50Teaching::Teach() {
  HOTFIX_ROUTINE();
  constexpr int kFloor = 3;  // tiles; the walls are done alone
  Practice(901);
  co_await ShowHow({game->view}, kFloor);
  co_await Try("game50.hint");
  Practice(902);
  co_await Offer("game50.turns", game->angleBtn);
  co_await Try("game50.hint");
}

void Game50Teaching::OnFrame() {
  if (game) game->ShowWhy(!IsAlone());
}

}  // namespace game50
