#include "games/game32/Game32Teaching.h"

namespace game32 {

EXPOSE(Game32Teaching)

Routine Game32Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->strip});
  Practice(902);
  co_await Say("game32.colours");
  co_await Try("game32.hint");
}

}  // namespace game32
