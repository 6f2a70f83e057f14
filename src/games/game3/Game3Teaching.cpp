#include "game/teaching/BaseTeaching.h"
#include "games/game3/Game3Node.h"

namespace game3 {

// Teaches to answer by the lockers as they are now, since things move.
class Game3Teaching : public TeachingOf<Game3Node> {
  COMPONENT(Game3Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // When the words have been read.
  Routine TradeSoon();
};

EXPOSE(Game3Teaching)

namespace {
constexpr double kWords = 1.8;  // until one looks at the lockers again
}

Routine Game3Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await Say("game3.twin", {game->centerItem, game->leftGroup, game->rightGroup});
  co_await ShowHow({game->leftGroup, game->rightGroup, game->centerItem});
  Practice(902);
  co_await Say("game3.trade", game->game3Timer);
  (void)Start(TradeSoon());
  co_await Say("game3.traded", {}, kWords + Game3Node::kShownTrade);
  for (int i = 0; i < 2; ++i) {
    if (i) Practice(902);
    co_await Try("game3.hint");
  }
}

Routine Game3Teaching::TradeSoon() {
  co_await Seconds(kWords);
  game->ExchangeElement();
}

}  // namespace game3
