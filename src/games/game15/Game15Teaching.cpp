#include "games/game15/Game15Teaching.h"

namespace game15 {

EXPOSE(Game15Teaching)

Routine Game15Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  game->SetFinished(true);
  co_await Say("game15.cut", game->whole);
  game->SetFinished(false);  // its pieces move into the tray
  co_await ShowHow();
  Practice(902);
  co_await Try("game15.hint");
}

}  // namespace game15
