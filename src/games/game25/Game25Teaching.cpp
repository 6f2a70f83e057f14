#include "game/teaching/BaseTeaching.h"
#include "games/game25/Game25Node.h"

namespace game25 {

// Teaches to drag the bees until their lines look like the figure.
class Game25Teaching : public TeachingOf<Game25Node> {
  COMPONENT(Game25Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game25Teaching)

Routine Game25Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Follow([this] { return game->Record().move_point_count() > 0; }, {game->whole});
  co_await Try("game25.hint");
  for (const int round : {902, 903}) {  // the two tools
    Practice(round);
    co_await ShowHow({game->whole, game->option});
  }
}

}  // namespace game25
