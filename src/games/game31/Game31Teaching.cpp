#include "game/teaching/BaseTeaching.h"
#include "games/game31/Game31Node.h"

namespace game31 {

// Teaches to remember a number that goes, and to type it.
class Game31Teaching : public TeachingOf<Game31Node> {
  COMPONENT(Game31Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game31Teaching)

Routine Game31Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->inputText});  // what has been typed
  Practice(902);
  game->Reveal();
  co_await Say("game31.slats", game->targetText);
  co_await Try("game31.hint");
}

}  // namespace game31
