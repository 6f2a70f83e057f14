#include "games/game21/Game21Teaching.h"

namespace game21 {

EXPOSE(Game21Teaching)

Routine Game21Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game21.join");
  co_await ShowHow();
  Practice(902);
  co_await Try("game21.hint");
}

}  // namespace game21
