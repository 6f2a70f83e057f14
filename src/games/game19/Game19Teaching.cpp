#include "game/teaching/BaseTeaching.h"
#include "games/game19/Game19Node.h"

namespace game19 {

// Teaches to count who got on and off.
class Game19Teaching : public TeachingOf<Game19Node> {
  COMPONENT(Game19Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // Everybody waits while the player reads.
  Routine Explain();
};

EXPOSE(Game19Teaching)

Routine Game19Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  (void)Start(Explain());
  co_await ShowHow({game->station});
  Practice(902);
  co_await Try("game19.hint");
}

Routine Game19Teaching::Explain() {
  co_await Until([this] { return game->Aboard() > 0; });
  game->isPaused = true;
  co_await Say("game19.first");
  game->isPaused = false;
}

}  // namespace game19
