#include "games/game24/Game24Teaching.h"

#include "engine/input/Pointer.h"

namespace game24 {

EXPOSE(Game24Teaching)

Routine Game24Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  game->isPeekTaught = true;
  Practice(902);
  co_await ShowHow({game->target->Get<Image>()}, 1);
  co_await Until([] { return Pointers::Fingers().empty(); });
  game->isPeekTaught = false;
  game->SetTask(game->task);
  co_await Try("game24.failTip");
}

}  // namespace game24
