/*
 * Reads and checks a round's row, and draws and judges the rows on the road. Fault guards the
 * fixed places in PlusSpeed that the other methods read, so it has to pass before they are used.
 * IsGood and IsBad take lane 0 or 1 and throw for others.
 */
#include "games/game18/Game18Rules.h"

#include "game/kit/Draws.h"

namespace game18 {

EXPOSE(Game18RoundConfig, PlusSpeed, Invincible, PerPlusScore, MileageSpace, CollisonTime)

void Game18RoundConfig::Read(Columns& row) {
  row("PlusSpeed", PlusSpeed)("PerPlusScore", PerPlusScore)("MileageSpace", MileageSpace);
  row("CollisonTime", CollisonTime)("Invincible", Invincible);
}

// At speed 600 a row and its smallest gap need 280 + 240 = 520, so the gap must be 360 or more.
std::string Game18RoundConfig::Fault() const {
  if (PlusSpeed.size() < 5) return "the speed has five values";
  if (MoveSpeed() <= 0 || DistanceScore() < 0) return "the karts don't get on";
  if (PlusSpeed[1] > PlusSpeed[2]) return "the smallest gap is greater than the greatest";
  // Half a kart and half a row to pass, and a quarter of a second to change lanes.
  if (kRowHeight + PlusSpeed[1] < 280 + 0.4f * MoveSpeed())
    return "nobody can change lanes between two rows";
  if (CollisonTime < 1) return "a crash can't be seen";
  return {};
}

float Game18RoundConfig::DrawGap(engine::Random& chance) const {
  // Cut to whole numbers; 300 and 500 give 300 to 499.
  const int least = static_cast<int>(PlusSpeed[1]), most = static_cast<int>(PlusSpeed[2]);
  return static_cast<float>(chance.Range(least, most));
}

Lanes DrawLanes(engine::Random& chance) {
  // Two different numbers from 0 to 2, read as types: 2 and 0 are a cup on the left and nothing on
  // the right.
  const std::vector<int> kinds = DrawNumbers(3, 2, chance);
  return {static_cast<Game18ObstacleType>(kinds[0]), static_cast<Game18ObstacleType>(kinds[1])};
}

bool IsGood(const Lanes& row, int lane) {
  // An empty lane beside a cup isn't good.
  const Game18ObstacleType here = row.at(static_cast<size_t>(lane));
  const Game18ObstacleType there = row.at(static_cast<size_t>(1 - lane));
  return here == Game18ObstacleType::Gold ||
         (here == Game18ObstacleType::Null && there != Game18ObstacleType::Gold);
}

bool IsBad(const Lanes& row, int lane) {
  return row.at(static_cast<size_t>(lane)) == Game18ObstacleType::Obstacle;
}

}  // namespace game18
