#include "game/teaching/BaseTeaching.h"
#include "games/game50/Game50Node.h"

namespace game50 {

// Teaches to see a shadow from each of three sides.
class Game50Teaching : public TeachingOf<Game50Node> {
  COMPONENT(Game50Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  void OnFrame() override;

 private:
  bool isWhyKnown_ = false;
};

EXPOSE(Game50Teaching)

Routine Game50Teaching::Teach() {
  HOTFIX_ROUTINE();
  constexpr int kFloor = 3;  // tiles; the walls are done alone
  constexpr double kLook = 0.8;
  Practice(901);
  co_await ShowHow({game->view}, kFloor);
  isWhyKnown_ = true;
  co_await Try("game50.hint");
  Practice(902);
  co_await Offer("game50.turns", game->angleBtn);
  co_await Seconds(kLook);
  game->Turn(true);
  co_await Try("game50.hint");
}

void Game50Teaching::OnFrame() {
  if (game) game->ShowWhy(!isWhyKnown_);
}

}  // namespace game50
