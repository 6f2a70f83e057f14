#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game23/Game23Node.h"

namespace game23 {

// Teaches to hold an arrow until the next corner.
class Game23Teaching : public TeachingOf<Game23Node> {
  COMPONENT(Game23Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game23Teaching)

Routine Game23Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->isFoxPolite = true;
  Practice(901);
  co_await ShowHow({game->board});
  Practice(902);
  while (game->Record().event_count() == 0) {
    co_await ShowHow({game->board}, 1);
    co_await Until([this] { return Pointers::Fingers().empty() && !game->isMove(); });
  }
  co_await Say("game23.turns", game->board);
  if (game->isPlaying()) co_await Try("game23.turns");  // some are home already
  // Now he goes home, and the maze begins anew when he is the first.
  game->isFoxPolite = false;
  game->roundEnds = RoundEnd::Answers;
  Practice(903);
  co_await Try("game23.fox");
}

}  // namespace game23
