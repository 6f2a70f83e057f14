#include "game/teaching/BaseTeaching.h"
#include "games/game15/Game15Node.h"

namespace game15 {

// Teaches to drag pieces into a picture until it is full.
class Game15Teaching : public TeachingOf<Game15Node> {
  COMPONENT(Game15Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game15Teaching)

Routine Game15Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Seconds(0.6);
  game->table->SetFinished(true);
  co_await Seconds(0.4);
  co_await Say("game15.cut", game->table);
  game->table->SetFinished(false);
  co_await Seconds(0.3);
  co_await ShowHow();
  Practice(902);
  co_await Try("game15.hint");
}

}  // namespace game15
