#include "games/game12/Game12Teaching.h"

namespace game12 {

EXPOSE(Game12Teaching)

Routine Game12Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  game->isStill = true;
  co_await ShowHow();
  game->isStill = false;
  co_await Say("game12.alike");
  co_await Try("game12.hint");
  Practice(902);
  co_await Try("game12.hint");
}

}  // namespace game12
