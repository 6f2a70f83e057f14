#include "games/game14/Game14Teaching.h"

namespace game14 {

EXPOSE(Game14Teaching)

Routine Game14Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game14.drift");
  co_await ShowHow({game->rollMap});
  Practice(902);
  co_await Say("game14.nose");
  co_await ShowHow({game->rollMap});
  Practice(903);
  co_await Say("game14.colour");
  co_await Try("game14.hint");
  Practice(904);
  co_await Try("game14.against");
}

}  // namespace game14
