#include "game/teaching/BaseTeaching.h"
#include "games/game27/Game27Node.h"

namespace game27 {

// Teaches to catch only what the title names.
class Game27Teaching : public TeachingOf<Game27Node> {
  COMPONENT(Game27Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game27Teaching)

Routine Game27Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902, "game27.two");
  co_await ShowHow();
  Practice(903);
  co_await Try("game27.hint");
}

}  // namespace game27
