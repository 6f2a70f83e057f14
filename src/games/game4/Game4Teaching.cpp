#include "engine/input/Pointer.h"
#include "game/teaching/BaseTeaching.h"
#include "games/game4/Game4Node.h"

namespace game4 {

// Teaches to read the numbers beside rows and columns as runs of raised cards.
class Game4Teaching : public TeachingOf<Game4Node> {
  COMPONENT(Game4Teaching, BaseTeaching)
 public:
  Routine Teach() override;
  // What the shown finger draws is seen under it, until the player begins.
  void OnFrame() override;

 private:
  double drawn_ = 0;  // when it was last down on a seat
};

EXPOSE(Game4Teaching)

Routine Game4Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->ground});
  Practice(902, "game4.runs");
  co_await Try("game4.runs");
  Practice(903);
  co_await Offer("game4.switch", game->bottom);
  co_await ShowHow({game->ground});
  Practice(904);
  co_await Try("game4.hint");
}

void Game4Teaching::OnFrame() {
  constexpr double kSeen = 1;  // seconds, when it has lifted
  if (!game) return;
  const auto* seat = Shown() ? Shown()->Get<Game4Grid>() : nullptr;
  const bool isFree = Pointers::Fingers().empty();
  if (seat && isFree) {
    drawn_ = Clock::Time();
    game->Sketch(*seat);
  } else if (!isFree || Clock::Time() >= drawn_ + kSeen) {
    game->EndSketch();
  }
}

}  // namespace game4
