#include "game/teaching/BaseTeaching.h"
#include "games/game17/Game17Node.h"

namespace game17 {

// Teaches to load plates that weigh exactly the target.
class Game17Teaching : public TeachingOf<Game17Node> {
  COMPONENT(Game17Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game17Teaching)

Routine Game17Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("800117006");
}

}  // namespace game17
