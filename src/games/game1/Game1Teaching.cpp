#include "game/teaching/BaseTeaching.h"
#include "games/game1/Game1Node.h"

namespace game1 {

// Teaches how a disc turns the track for the train that comes.
class Game1Teaching : public TeachingOf<Game1Node> {
  COMPONENT(Game1Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game1Teaching)

Routine Game1Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->waitsForWay = true;
  Practice(901);
  co_await ShowHow(game->WayHome());
  game->waitsForWay = false;
  Practice(902);
  co_await Try("game1.hint");
}

}  // namespace game1
