/*
 * Leads through the plane game: drift and noses are shown with the right way marked, then the
 * learner tries without the mark.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game14/Game14Node.h"

namespace game14 {

// Teaches which call counts for which planes.
class Game14Teaching : public TeachingOf<Game14Node> {
  COMPONENT(Game14Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game14Teaching)

Routine Game14Teaching::Teach() {
  HOTFIX_ROUTINE();
  // `LoadRoundScene` reads this, so it is set before the first practice.
  game->isWayShown = true;
  Practice(901, "game14.drift");
  co_await ShowHow({game->rollMap});
  Practice(902, "game14.nose");
  co_await ShowHow({game->rollMap});
  game->isWayShown = false;
  Practice(903, "game14.colour");
  co_await Try("game14.hint");
  Practice(904, "game14.against");
  // No clock runs in the tutorial, so the bar is shown by hand.
  game->time->Host().SetOpacity(1);
  co_await Say("game14.time", game->time);
  game->time->Host().SetOpacity(0);
  co_await Try("game14.against");
}

}  // namespace game14
