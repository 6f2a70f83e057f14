#include "game/teaching/BaseTeaching.h"
#include "games/game35/Game35Node.h"

namespace game35 {

// Teaches to notice which word never came on stage.
class Game35Teaching : public TeachingOf<Game35Node> {
  COMPONENT(Game35Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game35Teaching)

Routine Game35Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902);
  co_await Try("game35.hint");
}

}  // namespace game35
