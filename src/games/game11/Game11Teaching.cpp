#include "game/teaching/BaseTeaching.h"
#include "games/game11/Game11Node.h"

namespace game11 {

// Teaches to burst balloons and spare prizes.
class Game11Teaching : public TeachingOf<Game11Node> {
  COMPONENT(Game11Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game11Teaching)

Routine Game11Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow();
  Practice(902, "game11.golden");
  co_await Try("game11.golden");
  // A prize between two balloons, until one was left alone.
  constexpr int kRed = 1, kBlue = 2, kPrize = 6, kLeft = 3, kMiddle = 4, kRight = 5;
  game->roundEnds = RoundEnd::Right;
  do {
    Practice(903);
    game->Model().gameConfig->roundConfig.targetCount = 2;
    game->Place(kRed, kLeft);
    game->Place(kBlue, kRight);
    co_await Say("game11.spare", &game->Place(kPrize, kMiddle));
    co_await Try("800111007");
  } while (game->Record().wrong_count() > 0);
}

}  // namespace game11
