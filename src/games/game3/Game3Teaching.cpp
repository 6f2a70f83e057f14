#include "game/teaching/BaseTeaching.h"
#include "games/game3/Game3Node.h"

namespace game3 {

// Teaches to answer by the lockers as they are now, since things move.
class Game3Teaching : public TeachingOf<Game3Node> {
  COMPONENT(Game3Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The clock runs out soon, and then again and again.
  Routine Trade();
};

EXPOSE(Game3Teaching)

namespace {
constexpr int kFirst = 2, kNext = 5;  // seconds until things change lockers
}

Routine Game3Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game3.twin", {game->centerItem, game->leftGroup, game->rightGroup});
  co_await ShowHow({game->leftGroup, game->rightGroup, game->centerItem});
  Practice(902);
  co_await Say("game3.trade", game->game3Timer);
  Routine trading = Start(Trade());
  co_await Say("game3.traded", {}, kFirst + Game3Node::kShownTrade);
  trading.Stop();
  for (int i = 0; i < 2; ++i) {
    if (i) Practice(902);
    co_await Try("game3.hint");
  }
}

Routine Game3Teaching::Trade() {
  for (int wait = kFirst;; wait = kNext) {
    co_await game->RunOut(wait);
    game->ExchangeElement();
  }
}

}  // namespace game3
