#include "games/game15/Game15Teaching.h"

namespace game15 {

EXPOSE(Game15Teaching)

Routine Game15Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Seconds(0.6);
  game->table->SetFinished(true);
  co_await Seconds(0.4);
  co_await Say("game15.cut", game->table);
  game->table->SetFinished(false);
  co_await Seconds(0.3);
  co_await ShowHow();
  Practice(902);
  co_await Try("game15.hint");
}

}  // namespace game15
