#include "games/game28/Game28Teaching.h"

#include "engine/input/Pointer.h"

namespace game28 {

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
