#include "games/game10/Game10Teaching.h"

namespace game10 {

EXPOSE(Game10Teaching)

Routine Game10Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game10.blue");
  co_await ShowHow();
  co_await Try("game10.order");
  Practice(902);
  co_await Say("game10.red");
  co_await ShowHow();
  co_await Try("game10.backwards");
  Practice(903);
  co_await Say("game10.turns");
  co_await Say("game10.first");
  co_await Try("game10.both");
}

}  // namespace game10
