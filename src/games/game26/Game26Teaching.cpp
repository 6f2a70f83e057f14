#include "game/teaching/BaseTeaching.h"
#include "games/game26/Game26Node.h"

namespace game26 {

// Teaches what the marks beside a try say about the hidden colours.
class Game26Teaching : public TeachingOf<Game26Node> {
  COMPONENT(Game26Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game26Teaching)

Routine Game26Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game26.secret");
  co_await game->Demonstrate();
  co_await Say("game26.marks");
  co_await ShowHow({game->TargetBtn, &game->Try(0)}, 1);
  co_await Try("game26.hint");
}

}  // namespace game26
