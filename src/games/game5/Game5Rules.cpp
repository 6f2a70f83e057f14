/*
 * Reads and checks the rows that set up a round, and draws which leaves of a pond are targets.
 */
#include "games/game5/Game5Rules.h"

#include <stdexcept>

#include "game/kit/Draws.h"

namespace game5 {

EXPOSE(Game5RoundConfig, passId, observeTime, targetCount, mapConfigId, flipCount, flipMode,
       isRandom)

void Game5RoundConfig::Read(Columns& row) {
  row("RoundId", passId)("ObserveTime", observeTime)("TargetCount", targetCount);
  row("MapConfigId", mapConfigId)("FlipCount", flipCount)("IsRandom", isRandom);
  row("FlipMode", flipMode);
}

// The first fault found is returned; the flips are checked last.
std::string Game5RoundConfig::Fault() const {
  if (targetCount < 1) return "no leaf blooms";
  if (observeTime < 1) return "nobody can see the blossoms in less than a second";
  return FaultOfFlips(flipMode, flipCount);
}

std::vector<Game5ItemModel> MakePond(int leaves, int blossoms, engine::Random& chance) {
  // Checked before drawing, because 10 blossoms have no place on 9 leaves; equal numbers pass.
  if (blossoms > leaves) throw std::runtime_error("more blossoms than leaves");
  std::vector<Game5ItemModel> pond(static_cast<size_t>(leaves));
  for (const int leaf : DrawNumbers(leaves, blossoms, chance))
    pond[static_cast<size_t>(leaf)].isTarget = true;
  return pond;
}

}  // namespace game5
