#include "games/game27/Game27Teaching.h"

namespace game27 {

EXPOSE(Game27Teaching)

Routine Game27Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902, "game27.two");
  co_await ShowHow();
  Practice(903);
  co_await Try("game27.hint");
}

}  // namespace game27
