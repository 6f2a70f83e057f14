/*
 * Picks the sea of a round, searches it for courses and follows the finger that draws one. PickSea
 * filters the table by the round's size and number of rocks; FindCourse and FindWreck then both go
 * from the first island to the second, one around the rocks and one over a rock. Game7Course keeps
 * the drawn cells: Press starts them, Enter extends or shortens them, and Release clears them
 * unless the second island was reached. A complete course takes no more input, so the next drawing
 * needs a new Game7Course.
 */
#include "games/game7/Game7Rules.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/JsonData.h"
#include "game/Columns.h"

namespace game7 {

EXPOSE(Game7RoundConfig, passId, observeTime, bombNum, mapConfigId, flipCount, flipMode, isRandom)

void Game7RoundConfig::Read(Columns& row) {
  row("RoundId", passId)("ObserveTime", observeTime)("BombNum", bombNum);
  row("MapConfigId", mapConfigId)("FlipCount", flipCount)("IsRandom", isRandom);
  row("FlipMode", flipMode);
}

std::string Game7RoundConfig::Fault() const {
  if (bombNum < 1) return "there is no rock";
  if (observeTime < 1) return "nobody can see the rocks in less than a second";
  return FaultOfFlips(flipMode, flipCount);
}

Sea PickSea(const JsonData& table, const Game7RoundConfig& round, size_t cells,
            engine::Random& chance) {
  std::vector<Sea> seas;
  for (const JsonData& row : table) {
    int size = 0, rocks = 0;
    Columns columns(row);
    columns("MapConfigId", size)("BombsNum", rocks);
    if (size != round.mapConfigId || rocks != round.bombNum) continue;
    columns("MapData", seas.emplace_back());
    // Every matching row is checked, not only the one that gets picked.
    if (seas.back().size() != cells) throw std::runtime_error("a sea has another size");
  }
  if (seas.empty()) throw std::runtime_error("MapData Error!!");
  return chance.Pick(seas);
}

namespace {

// Consecutive numbers can lie on different rows: with 5 columns, 4 and 5 are one apart but end one
// row and begin the next.
bool AreNeighbours(int cell, int other, int columns) {
  const int apart = std::abs(cell - other);
  return apart == columns || (apart == 1 && cell / columns == other / columns);
}

std::pair<int, int> Islands(const Sea& sea) {
  const auto first = std::find(sea.begin(), sea.end(), Cell::Island);
  if (first == sea.end()) return {-1, -1};
  const auto second = std::find(first + 1, sea.end(), Cell::Island);
  if (second == sea.end()) return {-1, -1};
  return {static_cast<int>(first - sea.begin()), static_cast<int>(second - sea.begin())};
}

// First along the row, then along the column.
void Walk(std::vector<int>& way, int to, int columns) {
  while (way.back() % columns != to % columns)
    way.push_back(way.back() + (way.back() % columns < to % columns ? 1 : -1));
  while (way.back() != to) way.push_back(way.back() + (way.back() < to ? columns : -columns));
}

}  // namespace

std::vector<int> FindCourse(const Sea& sea, int columns) {
  const auto [from, to] = Islands(sea);
  if (from < 0) return {};
  // Searched from the far island, so that the way back leads there.
  std::vector<int> next(sea.size(), -1), reached{to};
  // The target points to itself, so it counts as reached. For any other cell, next is the cell one
  // step nearer to the target, or -1.
  next[static_cast<size_t>(to)] = to;
  for (size_t i = 0; i < reached.size(); ++i)
    for (const int step : {-columns, 1, columns, -1}) {
      const int cell = reached[i] + step;
      if (cell < 0 || cell >= static_cast<int>(sea.size())) continue;
      const auto at = static_cast<size_t>(cell);
      if (!AreNeighbours(cell, reached[i], columns) || sea[at] == Cell::Rock || next[at] >= 0)
        continue;
      next[at] = reached[i];
      reached.push_back(cell);
    }
  if (next[static_cast<size_t>(from)] < 0) return {};
  // With 3 columns, islands at 0 and 2 and a rock at 1, this follows 0, 3, 4, 5, 2.
  std::vector<int> course{from};
  while (course.back() != to) course.push_back(next[static_cast<size_t>(course.back())]);
  return course;
}

// Tries a way over each rock, and other rocks may lie on it as well. In the sea with islands at 0
// and 2 and a rock at 1 it gives 0, 1, 2.
std::vector<int> FindWreck(const Sea& sea, int columns) {
  const auto [from, to] = Islands(sea);
  if (from < 0) return {};
  std::vector<int> shortest;
  for (size_t rock = 0; rock < sea.size(); ++rock) {
    if (sea[rock] != Cell::Rock) continue;
    std::vector<int> way{from};
    Walk(way, static_cast<int>(rock), columns);
    Walk(way, to, columns);
    // Sorted as a copy, because way has to keep its order. A cell that occurs twice means the way
    // turns back on itself, as in 0, 1, 2, 1 for a rock behind the target.
    std::vector<int> cells = way;
    std::sort(cells.begin(), cells.end());
    const bool isCrossed = std::adjacent_find(cells.begin(), cells.end()) != cells.end();
    if (!isCrossed && (shortest.empty() || way.size() < shortest.size())) shortest = way;
  }
  return shortest;
}

// ---- Drawing

bool Game7Course::Press(int cell) {
  if (!cells_.empty() || sea_.at(static_cast<size_t>(cell)) != Cell::Island) return false;
  cells_ = {cell};
  return true;
}

Game7Course::Step Game7Course::Enter(int cell) {
  if (isComplete_ || cells_.empty() || cell == cells_.back()) return Step::None;
  // Looked up before the island test, so coming back to the first island shortens the course
  // instead of completing it.
  const auto passed = std::find(cells_.begin(), cells_.end(), cell);
  if (passed != cells_.end()) {
    cells_.erase(passed + 1, cells_.end());
    return Step::Changed;
  }
  const bool isIsland = sea_.at(static_cast<size_t>(cell)) == Cell::Island;
  // A jump to distant water or rock is ignored and the course can go on from its end; a jump to an
  // island drops it.
  if (!AreNeighbours(cell, cells_.back(), columns_)) {
    if (!isIsland) return Step::None;
    cells_.clear();
    return Step::Dropped;
  }
  // A rock is added just like water; Step doesn't tell them apart.
  cells_.push_back(cell);
  isComplete_ = isIsland;
  return isIsland ? Step::Completed : Step::Changed;
}

void Game7Course::Release() {
  if (!isComplete_) cells_.clear();
}

}  // namespace game7
