/*
 * Builds the shuffled table with its blank middle and judges the touches on it, keeping progress,
 * marks and runs in the checker.
 */
#include "games/game36/Game36Rules.h"

#include <algorithm>
#include <numeric>

namespace game36 {

EXPOSE(Game36RoundConfig, RoundId, MapId)

void Game36RoundConfig::Read(Columns& row) { row("RoundId", RoundId)("MapId", MapId); }

std::string Game36RoundConfig::Fault() const { return MapId < 1 ? "it names no table" : ""; }

std::vector<int> MakeTable(int side, engine::Random& chance) {
  const auto isMiddle = [side](int at) { return at == side / 2 || at == (side - 1) / 2; };
  const int blank = side % 2 ? 1 : 4;
  std::vector<int> numbers(static_cast<size_t>(side * side - blank));
  std::iota(numbers.begin(), numbers.end(), 1);
  chance.Shuffle(numbers);
  // Zeros go in from the lowest position up, so each lands on its final index and later ones don't
  // move it. For side 4 these are 5, 6, 9 and 10.
  for (int row = 0; row < side; ++row)
    for (int column = 0; column < side; ++column)
      if (isMiddle(row) && isMiddle(column))
        numbers.insert(numbers.begin() + row * side + column, 0);
  return numbers;
}

Game36Checker::Touched Game36Checker::Touch(int number, double time) {
  const bool isNext = number == nowNum_ + 1;
  if (!isNext && marked_[number] > time) return Touched::Nothing;
  marked_[number] = time + kMarked;
  if (!isNext) {
    runEnds_ = 0;
    return Touched::Wrong;
  }
  ++nowNum_;
  if (time < runEnds_) {
    ++comboTotal_;
    maxCombo_ = std::max(maxCombo_, ++combo_);
  } else {
    // The end of a run stays fixed: touches at 10, 11 and 11.9 seconds make a combo of 2, and one
    // at 12 starts anew.
    runEnds_ = time + kRun;
    combo_ = 0;
  }
  return Touched::Next;
}

}  // namespace game36
