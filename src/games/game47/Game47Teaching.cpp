#include "games/game47/Game47Teaching.h"

namespace game47 {

EXPOSE(Game47Teaching)

Routine Game47Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow(game->Seen());
  Practice(902);
  game->Burn(0);
  co_await Say("game47.burnt", Ref<Component>(&game->Pen(0)));
  co_await Try("game47.hint");
}

}  // namespace game47
