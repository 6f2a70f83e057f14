#include "game/teaching/BaseTeaching.h"
#include "games/game10/Game10Node.h"

namespace game10 {

// Teaches the order of two colours, one of them backwards.
class Game10Teaching : public TeachingOf<Game10Node> {
  COMPONENT(Game10Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game10Teaching)

Routine Game10Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game10.blue");
  co_await ShowHow();
  co_await Try("game10.order");
  Practice(902);
  co_await Say("game10.red");
  co_await ShowHow();
  co_await Try("game10.backwards");
  Practice(903);
  co_await Say("game10.turns");
  co_await Say("game10.first");
  co_await ShowHow({}, 0, 1);  // after the order of the colours has been read
  co_await ShowHow();
  co_await Try("game10.both");
}

}  // namespace game10
