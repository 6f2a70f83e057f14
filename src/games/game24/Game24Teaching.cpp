#include "games/game24/Game24Teaching.h"

namespace game24 {

EXPOSE(Game24Teaching)

Routine Game24Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Say("game24.peek", game->target->Get<Image>());
  co_await Try("game24.task");
}

}  // namespace game24
