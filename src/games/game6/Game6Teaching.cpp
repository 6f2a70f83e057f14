#include "game/teaching/BaseTeaching.h"
#include "game/teaching/GameTeachingNode.h"
#include "games/game6/Game6Node.h"

namespace game6 {

// Teaches how a ball bounces off cushions that can't be seen any more.
class Game6Teaching : public TeachingOf<Game6Node> {
  COMPONENT(Game6Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // Gives the answer by itself once the finger has shown it.
  Routine PlayItself();
};

EXPOSE(Game6Teaching)

namespace {
constexpr double kLooking = 2;  // seconds to follow the way
}

Routine Game6Teaching::Teach() {
  HOTFIX_ROUTINE();
  // Before an evaluation nobody practises: it is only seen how the ball rolls.
  const bool isSeenOnly = teachingNode->gameTeachingType == GameTeachingTypeEnum::Eval;
  Practice(901);
  co_await Say("game6.cushions");
  if (isSeenOnly) (void)Start(PlayItself());
  game->showsWay = true;
  co_await ShowHow({game->board}, 0, kLooking);
  if (isSeenOnly) co_return;
  game->showsWay = false;
  Practice(902);
  co_await Try("game6.hint");
}

Routine Game6Teaching::PlayItself() {
  constexpr double kSeen = 2;
  co_await Until([this] { return game->IsOpen(); });
  co_await Seconds(kLooking + kSeen);
  if (game->IsOpen()) co_await game->Host().Add<Hand>()->Do(game->Answer(true), 0);
}

}  // namespace game6
