#include "game/teaching/BaseTeaching.h"
#include "games/game2/Game2Node.h"

namespace game2 {

// Teaches to look for the picture that is alone.
class Game2Teaching : public TeachingOf<Game2Node> {
  COMPONENT(Game2Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game2Teaching)

Routine Game2Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901, "game2.alone");
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game2.hint");
}

}  // namespace game2
