#include "games/game46/Game46Teaching.h"

namespace game46 {

EXPOSE(Game46Teaching)

Routine Game46Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Offer("game46.eraser", game->tools);
  co_await Try("game46.hint");
}

}  // namespace game46
