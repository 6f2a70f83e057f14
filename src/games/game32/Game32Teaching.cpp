#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game32/Game32Node.h"

namespace game32 {

// Teaches to find the same three notes in a score.
class Game32Teaching : public TeachingOf<Game32Node> {
  COMPONENT(Game32Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 private:
  // The window goes with the shown finger, until the player's own one comes.
  Routine Slide();
};

EXPOSE(Game32Teaching)

Routine Game32Teaching::Teach() {
  HOTFIX_ROUTINE();
  game->roundEnds = RoundEnd::Right;  // the finger finds one tune, the player the others
  Practice(901);
  game->Model().gameConfig->roundConfig.targetCount = kTunes;
  Routine sliding = Start(Slide());
  co_await ShowHow({game->board});
  sliding.Stop();
  co_await Say("game32.colours");
  co_await Try("game32.hint");
}

Routine Game32Teaching::Slide() {
  using Slide = Game32Node::Slide;
  while (true) {
    co_await Until([this] { return Shown() != nullptr; });
    game->ShowWindow(Slide::Beside);
    co_await Seconds(0.45);
    if (Shown()) game->ShowWindow(Slide::There);
    co_await Until([this] { return !Shown(); });
    if (Pointers::Fingers().empty()) game->ShowWindow(Slide::Gone);
  }
}

}  // namespace game32
