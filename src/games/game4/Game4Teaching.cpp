#include "game/teaching/BaseTeaching.h"
#include "games/game4/Game4Node.h"

namespace game4 {

// Teaches to read the numbers beside rows and columns as runs of raised cards.
class Game4Teaching : public TeachingOf<Game4Node> {
  COMPONENT(Game4Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game4Teaching)

Routine Game4Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->ground});
  Practice(902, "game4.runs");
  co_await Try("game4.runs");
  Practice(903);
  co_await Offer("game4.switch", game->bottom);
  co_await ShowHow({game->ground});
  Practice(904);
  co_await Try("game4.hint");
}

}  // namespace game4
