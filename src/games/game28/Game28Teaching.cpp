#include "games/game28/Game28Teaching.h"

namespace game28 {

EXPOSE(Game28Teaching)

Routine Game28Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Say("game28.light", game->toggles);
  co_await Say("game28.scissors", game->tools);
  co_await Try("game28.hint");
}

}  // namespace game28
