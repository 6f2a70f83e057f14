#include "game/teaching/BaseTeaching.h"
#include "games/game5/Game5Node.h"

namespace game5 {

// Teaches to find the leaves again after the pond has turned.
class Game5Teaching : public TeachingOf<Game5Node> {
  COMPONENT(Game5Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game5Teaching)

Routine Game5Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game5.bloom");
  co_await ShowHow({game->board});
  co_await Try("game5.plain");
  Practice(902);
  co_await Say("game5.turns");
  co_await Try("game5.moved");
}

}  // namespace game5
