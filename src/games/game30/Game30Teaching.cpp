#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game30/Game30Node.h"

namespace game30 {

// Teaches what a number says about the fence around its cell.
class Game30Teaching : public TeachingOf<Game30Node> {
  COMPONENT(Game30Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The finger shows it until the player has done it.
  Routine Follow(Game30Node::Lesson lesson);
};

EXPOSE(Game30Teaching)

Routine Game30Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game30.gate");
  co_await ShowHow({game->board}, 4);
  co_await Try("game30.hint");
  Practice(902);
  co_await Follow(Game30Node::Lesson::Dots);
  co_await Follow(Game30Node::Lesson::Cut);
  game->Begin(Game30Node::Lesson::Fence);
  co_await Try("game30.hint");
}

Routine Game30Teaching::Follow(Game30Node::Lesson lesson) {
  game->Begin(lesson);
  while (!game->IsLearnt()) {
    co_await ShowHow({game->board}, 1);
    co_await Until([] { return Pointers::Fingers().empty(); });
  }
}

}  // namespace game30
