#include "game/teaching/BaseTeaching.h"
#include "games/game33/Game33Node.h"

namespace game33 {

// Teaches to find the cards whose two words differ.
class Game33Teaching : public TeachingOf<Game33Node> {
  COMPONENT(Game33Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game33Teaching)

Routine Game33Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->roundEnds = RoundEnd::Right;  // the finger finds one card, the player the other
  Practice(901);
  game->Model().gameConfig->roundConfig.targetCount = 2;
  co_await ShowHow({game->board});
  co_await Say("game33.look", game->board);
  co_await Try("game33.hint");
}

}  // namespace game33
