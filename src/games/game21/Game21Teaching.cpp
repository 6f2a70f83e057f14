#include "game/teaching/BaseTeaching.h"
#include "games/game21/Game21Node.h"

namespace game21 {

// Teaches to join the stations of a colour, and to fill the map.
class Game21Teaching : public TeachingOf<Game21Node> {
  COMPONENT(Game21Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game21Teaching)

Routine Game21Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game21.join");
  co_await ShowHow();
  Practice(902);
  co_await Try("game21.hint");
}

}  // namespace game21
