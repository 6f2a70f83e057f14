#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game28/Game28Node.h"

namespace game28 {

// Teaches that no two pods may hold the same numbers.
class Game28Teaching : public TeachingOf<Game28Node> {
  COMPONENT(Game28Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The finger shows it until the player has done it.
  Routine Follow(Game28Node::Lesson lesson);
};

EXPOSE(Game28Teaching)

Routine Game28Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Follow(Game28Node::Lesson::Light);
  co_await Follow(Game28Node::Lesson::Cut);
  game->Begin(Game28Node::Lesson::Pods);
  co_await Try("game28.hint");
}

Routine Game28Teaching::Follow(Game28Node::Lesson lesson) {
  constexpr float kSeen = 0.8f;  // seconds for what it has done
  game->Begin(lesson);
  while (!game->IsLearnt()) {
    co_await ShowHow({game->board, game->tools}, 1);
    co_await Until([] { return Pointers::Fingers().empty(); });
  }
  co_await Seconds(kSeen);
}

}  // namespace game28
