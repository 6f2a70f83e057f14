#include "game/teaching/BaseTeaching.h"
#include "games/game45/Game45Node.h"

namespace game45 {

// Teaches that rings and sectors have the same sum.
class Game45Teaching : public TeachingOf<Game45Node> {
  COMPONENT(Game45Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game45Teaching)

Routine Game45Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->plate, game->keypad});
  Practice(902);
  game->RepeatNum();
  co_await ShowHow({game->plate, game->keypad}, 2);  // the red number, and "Clear"
  co_await Try("game45.hint");
}

}  // namespace game45
