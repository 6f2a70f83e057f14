#include "games/game7/Game7Teaching.h"

namespace game7 {

EXPOSE(Game7Teaching)

Routine Game7Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game7.appear");
  co_await ShowHow({game->board});
  co_await Try("game7.hidden");
  Practice(902);
  co_await Say("game7.turns");
  co_await Try("game7.moved");
}

}  // namespace game7
