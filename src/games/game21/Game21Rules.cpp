/*
 * Makes maps that can be solved and keeps the tracks drawn on them. MakeMap goes from the solution
 * to the puzzle: one tour over all cells is cut into lines, whose ends become the stations, and
 * cells then move between the lines to straighten them. Game21Tracks takes the stations from that
 * solution and changes its lines through Press, Enter and Wipe, keeping a cell on one line at
 * most. last_ is the cell where the stroke stands, or -1 when none is going on.
 */
#include "games/game21/Game21Rules.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

namespace game21 {

using engine::Random;

EXPOSE(Game21RoundConfig, lineCount, mapConfigId)

void Game21RoundConfig::Read(Columns& row) {
  row("LineCount", lineCount)("MapConfigId", mapConfigId);
}

std::string Game21RoundConfig::Fault() const {
  if (lineCount < 1 || lineCount > kColors) return "1 to 9 lines have colours";
  if (mapConfigId < 1) return "the map has no size";
  return {};
}

namespace {

bool AreNeighbours(int cell, int other, int columns) {
  // A difference of 1 isn't enough: with 5 columns, cells 4 and 5 lie at opposite edges of two
  // rows.
  const int apart = std::abs(cell - other);
  return apart == columns || (apart == 1 && cell / columns == other / columns);
}

// One way over all cells. It starts as a snake; again and again an end bites into the way beside
// it.
Line MakeTour(int rows, int columns, Random& chance) {
  Line tour;
  for (int row = 0; row < rows; ++row)
    for (int i = 0; i < columns; ++i)
      tour.push_back(row * columns + (row % 2 ? columns - 1 - i : i));
  const int size = rows * columns;
  for (int i = 0; i < 20 * size; ++i) {
    if (chance.Range(0, 2)) std::reverse(tour.begin(), tour.end());
    std::vector<int> bites;
    for (int at = 0; at + 2 < size; ++at)
      if (AreNeighbours(tour[static_cast<size_t>(at)], tour.back(), columns)) bites.push_back(at);
    // The end is joined to the bitten cell and the piece between is turned round, so the way stays
    // unbroken and still meets each cell once. On a 2 by 2 map, 0, 1, 3, 2 ends beside 0 and
    // becomes 0, 2, 3, 1.
    if (!bites.empty()) std::reverse(tour.begin() + chance.Pick(bites) + 1, tour.end());
  }
  return tour;
}

std::vector<Line> Cut(const Line& tour, int lines, Random& chance) {
  std::vector<Line> parts;
  int left = static_cast<int>(tour.size());
  const int average = left / lines;
  auto from = tour.begin();
  for (int i = lines - 1; i >= 0; --i) {
    // The upper bound keeps kShortest cells for each line still to come, and the last line takes
    // the rest. For 25 cells and 5 lines the average is 5, so the first range is given as 3 and 7.
    const int size = i == 0 ? left
                            : chance.Range(std::max(kShortest, average - 2),
                                           std::min(average + 2, left - kShortest * i + 1));
    parts.emplace_back(from, from + size);
    from += size;
    left -= size;
  }
  return parts;
}

// How often a line runs beside itself, where a shorter way would do.
int Detours(const Line& line, int columns) {
  int count = 0;
  for (size_t i = 0; i < line.size(); ++i)
    for (size_t j = i + 2; j < line.size(); ++j) count += AreNeighbours(line[i], line[j], columns);
  return count;
}

// Lines grow at their ends at the cost of others, as long as fewer of them run beside themselves:
// so their stations move apart, and there is little choice left in how to join them.
void Mix(std::vector<Line>& lines, int columns, Random& chance) {
  const size_t cells =
      std::accumulate(lines.begin(), lines.end(), size_t{0},
                      [](size_t sum, const Line& line) { return sum + line.size(); });
  const size_t longest = 2 * cells / lines.size() + 1;
  for (size_t i = 0; i < 40 * cells; ++i) {
    Line &giver = chance.Pick(lines), &taker = chance.Pick(lines);
    if (&giver == &taker || giver.size() <= kShortest || taker.size() >= longest) continue;
    if (chance.Range(0, 2)) std::reverse(giver.begin(), giver.end());
    if (chance.Range(0, 2)) std::reverse(taker.begin(), taker.end());
    if (!AreNeighbours(giver.back(), taker.back(), columns)) continue;
    const int before = Detours(giver, columns) + Detours(taker, columns);
    taker.push_back(giver.back());
    giver.pop_back();
    // An equal count is kept too, so that the ends can go on wandering; only a worse one is
    // undone.
    if (Detours(giver, columns) + Detours(taker, columns) <= before) continue;
    giver.push_back(taker.back());
    taker.pop_back();
  }
}

}  // namespace

std::vector<Line> MakeMap(int rows, int columns, int lines, Random& chance) {
  if (lines < 1 || lines * kShortest > rows * columns)
    throw std::runtime_error("no room for " + std::to_string(lines) + " lines");
  std::vector<Line> best;
  int fewest = 0;
  // Takes the best of at most 12 maps and stops early at one without detours.
  for (int i = 0; i < 12 && (best.empty() || fewest > 0); ++i) {
    std::vector<Line> map = Cut(MakeTour(rows, columns, chance), lines, chance);
    Mix(map, columns, chance);
    int detours = 0;
    for (const Line& line : map) detours += Detours(line, columns);
    if (!best.empty() && detours >= fewest) continue;
    best = std::move(map);
    fewest = detours;
  }
  chance.Shuffle(best);
  return best;
}

// ---- Drawing

Game21Tracks::Game21Tracks(int columns, const std::vector<Line>& solution)
    : columns_(columns), lines_(solution.size()) {
  size_t cells = 0;
  for (const Line& line : solution) cells += line.size();
  // Sized by the solution's cells, which works because they cover the map: a cell's number can
  // index it directly.
  stations_.assign(cells, -1);
  for (size_t i = 0; i < solution.size(); ++i)
    for (const int cell : {solution[i].front(), solution[i].back()})
      stations_.at(static_cast<size_t>(cell)) = static_cast<int>(i);
}

bool Game21Tracks::IsNextTo(int cell, int other) const {
  return AreNeighbours(cell, other, columns_);
}

int Game21Tracks::LineAt(int cell) const {
  for (size_t i = 0; i < lines_.size(); ++i)
    if (std::find(lines_[i].begin(), lines_[i].end(), cell) != lines_[i].end())
      return static_cast<int>(i);
  return -1;
}

bool Game21Tracks::IsComplete(int line) const {
  const Line& cells = lines_.at(static_cast<size_t>(line));
  // The size is asked first: front and back need a cell, and a lone station would pass as both
  // ends.
  return cells.size() > 1 && StationOf(cells.front()) == line && StationOf(cells.back()) == line;
}

bool Game21Tracks::IsJoined() const {
  for (size_t i = 0; i < lines_.size(); ++i)
    if (!IsComplete(static_cast<int>(i))) return false;
  return true;
}

bool Game21Tracks::IsSolved() const {
  size_t cells = 0;
  for (const Line& line : lines_) cells += line.size();
  // No cell is on two lines, so an equal sum means that the map is full.
  return cells == stations_.size() && IsJoined();
}

void Game21Tracks::CutBack(int cell) {
  Line& line = Own();
  // The cell must lie on the line, or the search would give its end, and one past that is invalid.
  line.erase(std::find(line.begin(), line.end(), cell) + 1, line.end());
  last_ = cell;
}

bool Game21Tracks::Press(int cell) {
  const int station = StationOf(cell), line = station >= 0 ? station : LineAt(cell);
  if (line < 0) return false;
  current_ = line;
  last_ = cell;
  // What a station's line was stays until the finger leaves it.
  if (station < 0) CutBack(cell);
  return true;
}

Game21Tracks::Step Game21Tracks::Enter(int cell) {
  if (last_ < 0 || cell == last_) return Step::None;
  const int station = StationOf(cell), there = LineAt(cell);
  if (!IsNextTo(cell, last_)) {
    // A jump counts only if it lands on the line being drawn, which then shrinks to that cell.
    if (there != current_) return Step::None;
    CutBack(cell);
    return Step::Changed;
  }
  Line& line = Own();
  const bool isLeaving = StationOf(last_) == current_;
  // A step off a station starts the line anew, so it can be drawn from either end.
  if (isLeaving) line = {last_};
  if (station >= 0 && station != current_) return isLeaving ? Step::Changed : Step::None;
  if (std::find(line.begin(), line.end(), cell) != line.end()) {
    CutBack(cell);
    return Step::Changed;
  }
  // The other lines are asked again: leaving a station has freed the cells of its own.
  const int taken = LineAt(cell);
  if (taken >= 0) lines_[static_cast<size_t>(taken)].clear();
  line.push_back(cell);
  // At the other station the stroke is over: with -1, further cells do nothing until the next
  // Press.
  last_ = station >= 0 ? -1 : cell;
  if (station >= 0) return Step::Completed;
  return taken >= 0 ? Step::Overwritten : Step::Changed;
}

}  // namespace game21
