#include "game/teaching/BaseTeaching.h"
#include "games/game39/Game39Node.h"

namespace game39 {

// Teaches to take a colour and to paint with it.
class Game39Teaching : public TeachingOf<Game39Node> {
  COMPONENT(Game39Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game39Teaching)

Routine Game39Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice();
  co_await Say("game39.free", game->board);
  game->SetTask("game39.pick");
  co_await ShowHow();
}

}  // namespace game39
