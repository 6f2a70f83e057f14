#include "games/game35/Game35Teaching.h"

namespace game35 {

EXPOSE(Game35Teaching)

Routine Game35Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Try("game35.hint");
}

}  // namespace game35
