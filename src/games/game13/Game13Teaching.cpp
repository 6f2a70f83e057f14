#include "game/teaching/BaseTeaching.h"
#include "games/game13/Game13Node.h"

namespace game13 {

// Teaches to buy from the cheapest on, also behind a discount.
class Game13Teaching : public TeachingOf<Game13Node> {
  COMPONENT(Game13Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game13Teaching)

Routine Game13Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->roundEnds = RoundEnd::Right;  // a stall is to be emptied
  Practice(901);
  co_await ShowHow({game->board});
  co_await Try("800113008");
  Practice(902, "game13.label");
  co_await Try("800113008");
  Practice(903);
  co_await Try("800113009");
}

}  // namespace game13
