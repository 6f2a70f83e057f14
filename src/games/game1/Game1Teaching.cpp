#include "games/game1/Game1Teaching.h"

namespace game1 {

EXPOSE(Game1Teaching)

Routine Game1Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->waitsForWay = true;
  Practice(901);
  co_await ShowHow(game->WayHome());
  game->waitsForWay = false;
  Practice(902);
  co_await Try("game1.hint");
}

}  // namespace game1
