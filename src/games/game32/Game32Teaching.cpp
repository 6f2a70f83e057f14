#include "games/game32/Game32Teaching.h"

namespace game32 {

EXPOSE(Game32Teaching)

Routine Game32Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->roundEnds = RoundEnd::Right;  // the finger finds one tune, the player the others
  Practice(901);
  game->Model().gameConfig->roundConfig.targetCount = kTunes;
  co_await ShowHow({game->board});
  co_await Say("game32.colours");
  co_await Try("game32.hint");
}

}  // namespace game32
