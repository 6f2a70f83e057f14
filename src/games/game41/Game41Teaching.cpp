/*
 * Runs the lesson as a coroutine in two steps: a board to compare and try, then one where
 * LeaveOneGroup has finished all but a single block and those it takes along.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game41/Game41Node.h"

namespace game41 {

// Teaches that a block turns with others.
class Game41Teaching : public TeachingOf<Game41Node> {
  COMPONENT(Game41Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game41Teaching)

Routine Game41Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(25);
  co_await ShowHow({game->board}, 2);
  co_await Offer("game41.look", game->BtnTarget);
  co_await Try("game41.compare");
  Practice(26);
  game->LeaveOneGroup();
  co_await ShowHow({game->board}, 1);
  co_await Say("game41.linked", game->board);
  co_await Try("game41.failTip");
}

}  // namespace game41
