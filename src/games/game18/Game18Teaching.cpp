/*
 * Teaches in two steps: first on a patient road that waits for the right lane, then with similar
 * rows that don't wait.
 */
#include "game/teaching/BaseTeaching.h"
#include "games/game18/Game18Node.h"

namespace game18 {

// Teaches to steer two karts, one with each thumb.
class Game18Teaching : public TeachingOf<Game18Node> {
  COMPONENT(Game18Teaching, BaseTeaching)
 public:
  Routine Teach() override;
};

EXPOSE(Game18Teaching)

Routine Game18Teaching::Teach() {
  HOTFIX_ROUTINE();
  constexpr auto kNone = Game18ObstacleType::Null, kTyres = Game18ObstacleType::Obstacle,
                 kCup = Game18ObstacleType::Gold;
  constexpr Lanes kFree{}, kDanger{kTyres, kNone}, kChance{kTyres, kCup};
  // Each entry is a row for the left and the right runway, the kart's own lane first.
  game->lesson = {{kDanger, kFree}, {kFree, kDanger}, {kChance, kFree}};
  game->isPatient = true;
  Practice(901);
  co_await ShowHow();
  game->lesson = {{kDanger, kFree}, {kFree, kChance}};
  game->isPatient = false;
  Practice(902);
  co_await Try("800118006");
}

}  // namespace game18
