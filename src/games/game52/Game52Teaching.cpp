#include "game/teaching/BaseTeaching.h"
#include "games/game52/Game52Node.h"

namespace game52 {

// Teaches to build the house of the picture anywhere on the table.
class Game52Teaching : public TeachingOf<Game52Node> {
  COMPONENT(Game52Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game52Teaching)

Routine Game52Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  // The roof stays where it is, the window is shown, and the door is put there alone.
  co_await Follow([this] { return game->HasMoved(); }, {game->sample, game->tray});
  co_await Try("game52.hint");
}

}  // namespace game52
