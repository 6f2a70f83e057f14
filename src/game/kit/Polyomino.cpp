/*
 * Cuts a picture into connected pieces and keeps track of which piece covers which cell.
 * `CutPicture` tries random cuts until one meets the limits; `GenItems` turns the numbered cells
 * into pieces with cells of their own, and a `Checker` made from the same cells takes the pieces
 * up. `GroupID` ties it all together: in the grid it says where a piece was cut, in `covers_` what
 * lies there now, and -1 stands for none in both.
 */
#include "game/kit/Polyomino.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace polyomino {

using engine::Random;

namespace {

constexpr int kSmallest = 3;
constexpr Dim kLargest{3, 4};  // rows and columns, so that it is seen well in its slot
constexpr int kTries = 1000;

// "X./XX" gives (0,0) as a cell, (0,1) as a hole, then (1,0) and (1,1). Holes are kept, because
// `Checker` finds a place by its position in the list.
std::vector<GridInfo> ReadPicture(const std::string& picture) {
  std::vector<GridInfo> grids;
  Dim at;
  for (const char letter : picture) {
    if (letter == '/') {
      at = {at.x + 1, 0};
    } else {
      grids.push_back({at, letter != '.', -1, letter});
      ++at.y;
    }
  }
  return grids;
}

bool AreNeighbours(Dim a, Dim b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1; }

// Lets the smallest piece grow by one cell, until none can.
void Grow(std::vector<GridInfo>& grids, std::vector<int>& sizes, Random& chance) {
  while (true) {
    GridInfo* grown = nullptr;
    int by = -1, equal = 0;
    for (GridInfo& grid : grids) {
      // Only free cells are looked at, so a piece that is shut in drops out by itself and the next
      // smallest grows.
      if (!grid.IsActive || grid.GroupID >= 0) continue;
      for (const GridInfo& beside : grids) {
        if (beside.GroupID < 0 || !AreNeighbours(grid.dim, beside.dim)) continue;
        const int size = sizes[static_cast<size_t>(beside.GroupID)];
        // While nothing is found, one more than this size, so that the first candidate passes as
        // smaller.
        const int least = by < 0 ? size + 1 : sizes[static_cast<size_t>(by)];
        if (size > least) continue;
        equal = size < least ? 1 : equal + 1;
        // A fair draw without a list, if `Range` leaves out its upper end: the first candidate is
        // taken for certain, the third of equal size replaces the one held in one case of three. A
        // cell that touches the piece on two sides counts twice.
        if (chance.Range(0, equal) > 0) continue;
        grown = &grid;
        by = beside.GroupID;
      }
    }
    if (!grown) return;
    grown->GroupID = by;
    ++sizes[static_cast<size_t>(by)];
  }
}

}  // namespace

std::vector<GridInfo> CutPicture(const std::string& picture, int itemCount, Random& chance) {
  const std::vector<GridInfo> whole = ReadPicture(picture);
  std::vector<size_t> cells;
  for (size_t i = 0; i < whole.size(); ++i)
    if (whole[i].IsActive) cells.push_back(i);
  // Two above the average: 20 cells in 4 pieces allow 7 each.
  const int largest = static_cast<int>(cells.size()) / std::max(itemCount, 1) + 2;

  for (int tried = 0; tried < kTries; ++tried) {
    std::vector<GridInfo> grids = whole;
    // The first cells after shuffling become the seeds, one for each piece.
    chance.Shuffle(cells);
    for (int i = 0; i < itemCount && i < static_cast<int>(cells.size()); ++i)
      grids[cells[static_cast<size_t>(i)]].GroupID = i;
    std::vector<int> sizes(static_cast<size_t>(itemCount), 1);
    Grow(grids, sizes, chance);
    // Cells that no seed could reach, such as an island without one, spoil the attempt.
    bool isGood = std::all_of(grids.begin(), grids.end(), [](const GridInfo& grid) {
      return grid.IsActive == (grid.GroupID >= 0);
    });
    for (const int size : sizes) isGood &= size >= kSmallest && size <= largest;
    // `GenItems` shuffles with the same `chance`, so moving or dropping this check changes which
    // cut a given seed leads to.
    for (const ItemModel& item : GenItems(grids, chance))
      isGood &= item.size.x <= kLargest.x && item.size.y <= kLargest.y;
    if (isGood) return grids;
  }
  throw std::runtime_error("the picture " + picture + " can't be cut into " +
                           std::to_string(itemCount) + " pieces");
}

std::vector<ItemModel> GenItems(const std::vector<GridInfo>& grids, Random& chance) {
  std::vector<ItemModel> items;
  for (const GridInfo& grid : grids) {
    if (grid.GroupID < 0) continue;
    auto item = std::find_if(items.begin(), items.end(),
                             [&](const ItemModel& made) { return made.GroupID == grid.GroupID; });
    if (item == items.end()) item = items.insert(item, {grid.GroupID, grid.dim, {}, {}});
    // The first cell found needn't be the leftmost: (0,2) and then (1,1) give the corner (0,1). So
    // cells are made relative only in the second loop, when the corner is settled; here they
    // become (0,1) and (1,0), size 2 by 2.
    item->home = {std::min(item->home.x, grid.dim.x), std::min(item->home.y, grid.dim.y)};
    item->cells.push_back(grid.dim);
  }
  for (ItemModel& item : items)
    for (Dim& cell : item.cells) {
      cell = cell - item.home;
      item.size = {std::max(item.size.x, cell.x + 1), std::max(item.size.y, cell.y + 1)};
    }
  chance.Shuffle(items);
  return items;
}

// ---- The board

Checker::Checker(std::vector<GridInfo> places)
    : grids_(std::move(places)), covers_(grids_.size(), -1) {
  for (const GridInfo& grid : grids_)
    size_ = {std::max(size_.x, grid.dim.x + 1), std::max(size_.y, grid.dim.y + 1)};
  // `Grid` reckons with rows of equal length. "X/XX" has 3 places where 2 by 2 needs 4, and
  // throws.
  if (static_cast<size_t>(size_.x * size_.y) != grids_.size())
    throw std::runtime_error("the rows of the picture differ in length");
}

const GridInfo* Checker::Grid(Dim dim) const {
  const bool isInside = dim.x >= 0 && dim.x < size_.x && dim.y >= 0 && dim.y < size_.y;
  // Row by row: with 4 columns, (2,1) is at 9.
  return isInside ? &grids_[static_cast<size_t>(dim.x * size_.y + dim.y)] : nullptr;
}

int Checker::CoverOf(Dim dim) const {
  const GridInfo* grid = Grid(dim);
  // `covers_` runs parallel to `grids_`, so the distance from its start is the index.
  return grid ? covers_[static_cast<size_t>(grid - grids_.data())] : -1;
}

bool Checker::IsFree(Dim dim) const {
  const GridInfo* grid = Grid(dim);
  return grid && grid->IsActive && CoverOf(dim) < 0;
}

std::optional<Dim> Checker::SearchMinDis(float row, float column) const {
  std::optional<Dim> best;
  // The limit and the best so far in one: a cell exactly 1 away is already too far, and of two
  // equally near the earlier stays.
  float least = 1;
  for (const GridInfo& grid : grids_) {
    const float away =
        std::hypot(static_cast<float>(grid.dim.x) - row, static_cast<float>(grid.dim.y) - column);
    if (away >= least || !IsFree(grid.dim)) continue;
    least = away;
    best = grid.dim;
  }
  return best;
}

std::vector<Dim> Checker::Aim(const ItemModel& item, float row, float column) const {
  // The piece must have a cell; those from `GenItems` do.
  const Dim first = item.cells.front();
  const auto nearest =
      SearchMinDis(row - static_cast<float>(item.size.x - 1) / 2 + static_cast<float>(first.x),
                   column - static_cast<float>(item.size.y - 1) / 2 + static_cast<float>(first.y));
  std::vector<Dim> under;
  if (!nearest) return under;
  for (const Dim cell : item.cells)
    if (const Dim place = *nearest + (cell - first); IsFree(place)) under.push_back(place);
  return under;
}

// Doesn't ask whether the cells are free: what covered them is overwritten, and cells outside are
// skipped. So ask `Aim` first, and `UnDrop` a piece that already lies somewhere, or it covers both
// places.
void Checker::Drop(const ItemModel& item, Dim corner) {
  for (const Dim cell : item.cells)
    if (const GridInfo* grid = Grid(corner + cell))
      covers_[static_cast<size_t>(grid - grids_.data())] = item.GroupID;
}

bool Checker::UnDrop(int groupID) {
  if (std::find(covers_.begin(), covers_.end(), groupID) == covers_.end()) return false;
  std::replace(covers_.begin(), covers_.end(), groupID, -1);
  return true;
}

bool Checker::isFinishAllChecker() const {
  return std::all_of(grids_.begin(), grids_.end(), [this](const GridInfo& grid) {
    // One covered cell is enough to find a piece; where it lies doesn't matter. Holes have no
    // piece and pass.
    return grid.GroupID < 0 ||
           std::find(covers_.begin(), covers_.end(), grid.GroupID) != covers_.end();
  });
}

int Checker::RightCount() const {
  std::vector<int> right, wrong;
  // A piece is right only if none of its cells is wrong: with three of four cells covered by
  // itself it is in both lists and isn't counted.
  for (size_t i = 0; i < grids_.size(); ++i)
    if (grids_[i].GroupID >= 0)
      (covers_[i] == grids_[i].GroupID ? right : wrong).push_back(grids_[i].GroupID);
  std::sort(right.begin(), right.end());
  right.erase(std::unique(right.begin(), right.end()), right.end());
  return static_cast<int>(std::count_if(right.begin(), right.end(), [&](int group) {
    return std::find(wrong.begin(), wrong.end(), group) == wrong.end();
  }));
}

}  // namespace polyomino
