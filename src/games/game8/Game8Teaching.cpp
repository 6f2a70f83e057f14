#include "games/game8/Game8Teaching.h"

namespace game8 {

EXPOSE(Game8Teaching)

Routine Game8Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->passes = false;
  Practice(901);
  co_await ShowHow();
  game->passes = true;
  Practice(901, "game8.pass");
  co_await Try("game8.hint");
  game->takesTurns = true;
  game->roundEnds = RoundEnd::Right;
  Practice(902, "game8.hint");
  co_await Try("game8.hint");
}

void Game8Teaching::OnFrame() {
  if (!game) return;
  for (Game8Path* path : game->Paths()) path->isShown = Shown() == &path->Host();
}

}  // namespace game8
