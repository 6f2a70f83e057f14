#include "games/game25/Game25Teaching.h"

namespace game25 {

EXPOSE(Game25Teaching)

Routine Game25Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Say("game25.extra", game->option);
  co_await ShowHow();
  Practice(903);
  co_await Say("game25.missing", game->option);
  co_await ShowHow();
}

}  // namespace game25
