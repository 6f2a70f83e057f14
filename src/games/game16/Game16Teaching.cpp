#include "game/teaching/BaseTeaching.h"
#include "games/game16/Game16Node.h"

namespace game16 {

// Teaches to type the result before the box is down.
class Game16Teaching : public TeachingOf<Game16Node> {
  COMPONENT(Game16Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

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
