#include "games/game37/Game37Teaching.h"

namespace game37 {

EXPOSE(Game37Teaching)

Routine Game37Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game37.look", game->board);
  co_await ShowHow({game->board}, 2);  // a pot and a piece
  co_await Try("game37.hint");
}

}  // namespace game37
