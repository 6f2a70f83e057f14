#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game24/Game24Node.h"

namespace game24 {

// Teaches to slide the parts of a picture to their places.
class Game24Teaching : public TeachingOf<Game24Node> {
  COMPONENT(Game24Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game24Teaching)

Routine Game24Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  game->isPeekTaught = true;
  Practice(902);
  constexpr float kLook = 0.5f;  // seconds; less only flashes
  while (game->Record().look_total_time() < kLook) {
    co_await ShowHow({game->target->Get<Image>()}, 1);
    co_await Until([] { return Pointers::Fingers().empty(); });
    co_await NextFrame();  // until the look is counted
  }
  game->isPeekTaught = false;
  game->SetTask(game->task);
  co_await Try("game24.failTip");
}

}  // namespace game24
