/*
 * Fills a picture with pieces by search: Tries returns copies of the riddle with one more piece
 * laid, the snuggest first, and leaves out those where HasPocket finds a hole too small for what
 * is left. The pieces to try come either from the largest piece or from the corner that is hardest
 * to fill. With builds each copy, so the riddle itself stays unchanged.
 */
#include "tools/play/Packing.h"

#include <algorithm>

using engine::Random;
using polyomino::Dim;
using polyomino::GridInfo;
using polyomino::ItemModel;

namespace {
constexpr Dim kSides[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
}  // namespace

// Whether the largest piece goes first is drawn once; the copies made by With keep it.
Packing::Packing(const std::vector<GridInfo>& picture, Random& chance)
    : checker_(picture),
      left_(polyomino::GenItems(picture, chance)),
      isLargestFirst_(chance.Range(0, 2) == 1) {}

// The empty list must be tested first: without pieces, HasPocket would take any free cells for a
// pocket.
Riddle::State Packing::Now() const {
  if (left_.empty()) return State::Solved;
  return HasPocket() ? State::Stuck : State::Open;
}

// Needs at least one piece left. Three ways cost 3 × 0.8 = 2.4 of thinking, and 0.8 more if the
// largest piece goes first; laying costs hands once, if a way is good. An empty result is a dead
// end.
std::vector<std::unique_ptr<Riddle>> Packing::Tries(Effort& effort, Random& chance) const {
  constexpr float kImagined = 0.8f, kLaid = 0.9f;
  const auto cells = [](const ItemModel& item) { return item.cells.size(); };
  if (isLargestFirst_) effort.thinking += kImagined;
  Ways ways = isLargestFirst_ ? Places(*std::ranges::max_element(left_, {}, cells))
                              : FillCorner(effort, chance);
  std::ranges::stable_sort(ways, std::greater<>(), [](const auto& way) { return way->snug_; });
  std::vector<std::unique_ptr<Riddle>> good;
  for (auto& way : ways) {
    effort.thinking += kImagined;
    if (way->Now() != State::Stuck) good.push_back(std::move(way));
  }
  if (!good.empty()) effort.hands += kLaid;
  return good;
}

Packing::Ways Packing::FillCorner(Effort& effort, Random& chance) const {
  constexpr float kGlance = 0.25f;  // at each piece
  constexpr size_t kCorners = 3;
  std::vector<Dim> corners = FreeCells();
  // Shuffled before the stable sort, so that cells with equally many walls stay in random order.
  chance.Shuffle(corners);
  std::ranges::stable_sort(corners, std::greater<>(), [this](Dim cell) { return Walls(cell); });
  corners.resize(std::min(corners.size(), kCorners));
  Ways fewest;
  for (const Dim corner : corners) {
    effort.thinking += kGlance * static_cast<float>(left_.size());
    Ways ways = Covers(corner);
    // The first corner is always taken, since no count is smaller than that of the empty start.
    if (corner == corners.front() || ways.size() < fewest.size()) fewest = std::move(ways);
    // With one way the move is forced; with none this cell can't be covered, and the empty list
    // tells Tries so.
    if (fewest.size() < 2) break;
  }
  return fewest;
}

bool Packing::IsFree(Dim cell) const {
  const GridInfo* grid = checker_.Grid(cell);
  return grid && grid->IsActive && checker_.CoverOf(cell) < 0;
}

std::vector<Dim> Packing::FreeCells() const {
  std::vector<Dim> cells;
  for (const GridInfo& grid : checker_.Grids())
    if (IsFree(grid.dim)) cells.push_back(grid.dim);
  return cells;
}

// Counts the sides, 0 to 4, where the neighbour is off the grid, inactive or already covered.
int Packing::Walls(Dim cell) const {
  return static_cast<int>(
      std::ranges::count_if(kSides, [&](Dim side) { return !IsFree(cell + side); }));
}

// Compares numbers of cells, not shapes: if the smallest piece has 3 cells, a free area of 2 is a
// pocket, but one of 3 in the wrong shape isn't noticed.
bool Packing::HasPocket() const {
  size_t least = SIZE_MAX;
  for (const ItemModel& item : left_) least = std::min(least, item.cells.size());
  std::vector<Dim> seen;
  for (const Dim cell : FreeCells()) {
    if (std::ranges::find(seen, cell) != seen.end()) continue;
    const size_t begin = seen.size();
    seen.push_back(cell);
    // `seen` is also the queue: cells found are appended and visited in turn, and those from
    // `begin` on form the current area. It goes by index because push_back may move the elements.
    for (size_t i = begin; i < seen.size(); ++i)
      for (const Dim side : kSides)
        if (const Dim next = seen[i] + side;
            IsFree(next) && std::ranges::find(seen, next) == seen.end())
          seen.push_back(next);
    if (seen.size() - begin < least) return true;
  }
  return false;
}

// Gives null if a cell of the piece would not lie on a free one.
std::unique_ptr<Packing> Packing::With(const ItemModel& item, Dim corner) const {
  if (!std::ranges::all_of(item.cells, [&](Dim cell) { return IsFree(corner + cell); }))
    return nullptr;
  auto way = std::make_unique<Packing>(*this);
  way->checker_.Drop(item, corner);
  std::erase_if(way->left_, [&](const ItemModel& other) { return other.GroupID == item.GroupID; });
  int walls = 0;
  // Counted on this riddle, before the piece is laid, so its own cells are no walls. Two cells
  // with 2 and 1 walls give 1.5.
  for (const Dim cell : item.cells) walls += Walls(corner + cell);
  way->snug_ = static_cast<float>(walls) / static_cast<float>(item.cells.size());
  return way;
}

// Lays every piece so that each of its cells in turn comes to lie on `cell`: for its cell {1, 0}
// on {3, 2} the corner is {2, 2}.
Packing::Ways Packing::Covers(Dim cell) const {
  Ways ways;
  for (const ItemModel& item : left_)
    for (const Dim own : item.cells)
      if (auto way = With(item, cell - own)) ways.push_back(std::move(way));
  return ways;
}

// Tries inactive and covered places as corners too, as the piece's own cells need not include its
// corner.
Packing::Ways Packing::Places(const ItemModel& item) const {
  Ways ways;
  for (const GridInfo& grid : checker_.Grids())
    if (auto way = With(item, grid.dim)) ways.push_back(std::move(way));
  return ways;
}
