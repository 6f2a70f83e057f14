#include "games/game29/Game29Teaching.h"

namespace game29 {

EXPOSE(Game29Teaching)

Routine Game29Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Say("game29.unseen");
  co_await Try("game29.hint");
}

}  // namespace game29
