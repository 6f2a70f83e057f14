#include "games/game16/Game16Teaching.h"

namespace game16 {

EXPOSE(Game16Teaching)

Routine Game16Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->isPatient = true;
  Practice(901);
  co_await ShowHow({game->Gen->GetBelow<Game16Entity>(), game->field->Get<Image>()});
  Practice(902);
  game->GenSpecial(260);
  co_await Say("game16.gold");
  co_await Try("game16.hint");
}

}  // namespace game16
