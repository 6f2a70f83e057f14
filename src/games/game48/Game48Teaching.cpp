/*
 * Prepares the practice round, shows the board and then lets the player try.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game48/Game48Node.h"

namespace game48 {

// Teaches to remember who is who.
class Game48Teaching : public TeachingOf<Game48Node> {
  COMPONENT(Game48Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game48Teaching)

Routine Game48Teaching::Teach() {
  HOTFIX_ROUTINE();
  // Without it, Choose would move on to the next question after a miss.
  game->looksAgain = true;
  game->roundEnds = RoundEnd::Right;
  Practice(901);
  co_await ShowHow({game->board}, 0, 3);
  co_await Try("game48.hint");
}

}  // namespace game48
