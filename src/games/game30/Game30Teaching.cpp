/*
 * Leads the player through two practice rounds: on 901 the first posts and the Cut lesson, on 902
 * the Dots lesson. After either lesson the game goes back to Fence for a try by the player.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game30/Game30Node.h"

namespace game30 {

// Teaches what a number says about the fence around its cell.
class Game30Teaching : public TeachingOf<Game30Node> {
  COMPONENT(Game30Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  Routine Learn(Game30Node::Lesson lesson);
};

EXPOSE(Game30Teaching)

Routine Game30Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game30.gate");
  do {
    co_await ShowHow({game->board}, 2);
  } while (game->TheChecker().Route().size() < 2);
  // A finished fence would leave nothing to do in the lesson, so the round is set up anew.
  if (game->TheChecker().IsDone()) Practice(901);  // built at one go
  co_await Learn(Game30Node::Lesson::Cut);
  game->Begin(Game30Node::Lesson::Fence);
  co_await Try("game30.hint");
  Practice(902);
  co_await Learn(Game30Node::Lesson::Dots);
  game->Begin(Game30Node::Lesson::Fence);
  co_await Try("game30.hint");
}

Routine Game30Teaching::Learn(Game30Node::Lesson lesson) {
  game->Begin(lesson);
  co_await Follow([this] { return game->IsLearnt(); }, {game->board});
}

}  // namespace game30
