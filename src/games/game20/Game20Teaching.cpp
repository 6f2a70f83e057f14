#include "game/teaching/BaseTeaching.h"
#include "games/game20/Game20Node.h"

namespace game20 {

// Teaches to plant each digit once in every row, column and field.
class Game20Teaching : public TeachingOf<Game20Node> {
  COMPONENT(Game20Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game20Teaching)

Routine Game20Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board}, 2);
  co_await Say("game20.fields", game->board);
  co_await ShowHow({game->board});
  Practice(902);
  co_await Try("game20.hint");
}

}  // namespace game20
