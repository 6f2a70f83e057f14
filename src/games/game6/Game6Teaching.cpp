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

Routine Game6Teaching::Teach() {
  HOTFIX_ROUTINE();
  // Before an evaluation nobody practises: it is only seen how the ball rolls.
  const bool isSeenOnly = teachingNode->gameTeachingType == GameTeachingTypeEnum::Eval;
  Practice(901);
  co_await Say("game6.cushions");
  if (isSeenOnly) (void)Start(PlayItself());
  co_await ShowHow({game->board});
  if (isSeenOnly) co_return;
  Practice(902);
  co_await Try("game6.hint");
}

Routine Game6Teaching::PlayItself() {
  constexpr float kSeen = 2;
  co_await Until([this] { return game->IsOpen(); });
  co_await Seconds(kSeen);
  if (game->IsOpen()) co_await game->Host().Add<Hand>()->Do(game->Answer(true), 0);
}

}  // namespace game6
