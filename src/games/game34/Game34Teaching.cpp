#include "games/game34/Game34Teaching.h"

namespace game34 {

EXPOSE(Game34Teaching)

Routine Game34Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Try("800134009");
}

}  // namespace game34
