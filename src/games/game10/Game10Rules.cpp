/*
 * Reads and checks a round's row and lays out its beach. MakeBeach draws the cells in opening
 * order, cuts that order into runs of one colour and gives each parasol its turn within its run.
 */
#include "games/game10/Game10Rules.h"

#include <algorithm>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game10 {

EXPOSE(Game10RoundConfig, passId, AlternateNum, targetCount, mapConfigId, flipCount, flipMode,
       isRandom, startColor)

void Game10RoundConfig::Read(Columns& row) {
  row("RoundId", passId)("AlternateNum", AlternateNum)("TargetCount", targetCount);
  row("MapConfigId", mapConfigId)("FlipCount", flipCount)("FlipMode", flipMode);
  row("IsRandom", isRandom)("StartColor", startColor);
}

std::string Game10RoundConfig::Fault() const {
  if (targetCount < 2) return "a single parasol has no order";
  // So many changes make one run more, and each run needs at least one parasol.
  if (AlternateNum < 0 || AlternateNum >= targetCount) return "each colour needs a parasol";
  return FaultOfFlips(flipMode, flipCount);
}

Beach MakeBeach(const Game10RoundConfig& round, int cells, engine::Random& chance) {
  if (round.targetCount > cells) throw std::runtime_error("more parasols than cells");
  Beach beach;
  // Cells that are not drawn keep turn -1, which means no parasol.
  beach.cells.resize(static_cast<size_t>(cells));
  beach.opening = DrawNumbers(cells, round.targetCount, chance);
  bool isBlue = round.startColor == 1 || (round.startColor == 0 && chance.Range(0, 2) == 0);
  int start = 0;
  for (int run = 0; run <= round.AlternateNum; ++run, isBlue = !isBlue) {
    const int left = round.targetCount - start;
    const int most = std::max(1, left - round.AlternateNum - run - 1);
    // The last run takes what is left. With six parasols and one change, the first run has 1 to 4
    // and the second the other 2 to 5.
    const int size = run == round.AlternateNum ? left : chance.Range(1, most + 1);
    for (int i = 0; i < size; ++i) {
      const int cell = beach.opening[static_cast<size_t>(start + i)];
      // A red run of three that starts at 2 gets the turns 4, 3, 2; a blue one gets 2, 3, 4.
      beach.cells[static_cast<size_t>(cell)] = {start + (isBlue ? i : size - 1 - i), isBlue};
    }
    start += size;
  }
  return beach;
}

}  // namespace game10
