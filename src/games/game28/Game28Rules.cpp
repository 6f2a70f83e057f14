/*
 * Keeps the player's board of pods and cuts, and makes new boards with few solutions. In partners_
 * a cell has its partner's index or -1, and the two cells of a pod name each other; Open, Connect
 * and Cut keep it so. For a new board, MakePuzzle lays pods with Tile, deals number pairs onto
 * them and lets Solve count the ways to close it, then keeps the best of several tries.
 */
#include "games/game28/Game28Rules.h"

#include <algorithm>
#include <stdexcept>

#include "game/kit/Draws.h"

namespace game28 {

EXPOSE(Game28RoundConfig, RoundId, Count, MapId)

void Game28RoundConfig::Read(Columns& row) {
  row("RoundId", RoundId)("Count", Count)("MapId", MapId);
}

std::string Game28RoundConfig::Fault() const {
  if (Count < 2 || Count > 10) return "there are two to ten numbers";
  if (MapId < 1) return "the board has no size";
  return {};
}

// ---- The player's board

void Game28Board::Open(int cell) {
  // Frees the partner too, or it would name a cell that doesn't name it back.
  int& partner = partners_.at(static_cast<size_t>(cell));
  if (partner >= 0) partners_[static_cast<size_t>(partner)] = -1;
  partner = -1;
}

bool Game28Board::Connect(int cell, int next) {
  if (next >= 0) cuts_.erase(std::minmax(cell, next));
  // Has to be asked before Open, which wipes the partner. With pods 0-1 and 2-3, Connect(1, 2)
  // leaves 0 and 3 free.
  const bool isOpened = next < 0 || PartnerOf(cell) == next;
  Open(cell);
  if (isOpened) return false;
  Open(next);
  partners_[static_cast<size_t>(cell)] = next;
  partners_[static_cast<size_t>(next)] = cell;
  return true;
}

void Game28Board::Cut(int cell, int next) {
  // A second cut on the same edge takes the first away. A new one opens the pod there, just as
  // Connect removes a cut, so that no edge has both.
  if (next < 0 || cuts_.erase(std::minmax(cell, next))) return;
  cuts_.insert(std::minmax(cell, next));
  if (PartnerOf(cell) == next) Open(cell);
}

std::set<std::pair<int, int>> Game28Board::Pods() const {
  std::set<std::pair<int, int>> pods;
  for (int cell = 0; cell < Cells(); ++cell)
    if (PartnerOf(cell) > cell) pods.emplace(cell, PartnerOf(cell));
  return pods;
}

bool Game28Board::IsFull() const { return std::ranges::find(partners_, -1) == partners_.end(); }

std::vector<int> Game28Board::Alike() const {
  std::vector<int> alike;
  const auto pods = Pods();
  for (const auto& [cell, next] : pods) {
    // The order within a pod doesn't count: 3-5 and 5-3 both become (3, 5). The first cell keeps a
    // pod from matching itself.
    const auto isAlike = [&, pair = std::minmax({Num(cell), Num(next)}), first = cell](auto& pod) {
      return pod.first != first && std::minmax({Num(pod.first), Num(pod.second)}) == pair;
    };
    if (std::ranges::any_of(pods, isAlike)) alike.push_back(cell);
  }
  return alike;
}

// ---- A new board

namespace {

// Places two neighbours at a time, the first free cell's own first.
struct Search {
  const std::vector<int>& numbers;
  const int columns;
  const size_t most;
  Partners partners;
  std::vector<bool> used;  // by the numbers of a pod
  std::vector<Partners> found;

  void From(size_t cell) {
    while (cell < partners.size() && partners[cell] >= 0) ++cell;
    if (cell == partners.size()) {
      found.push_back(partners);
      return;
    }
    const int at = static_cast<int>(cell);
    // The cells before this one are taken, so its partner can only be to the right or below, and
    // no tiling is found twice. The last cell of a row has no right neighbour.
    if ((at + 1) % columns) Try(cell, cell + 1);
    Try(cell, cell + static_cast<size_t>(columns));
  }
  void Try(size_t cell, size_t next) {
    if (found.size() >= most || next >= partners.size() || partners[next] >= 0) return;
    const auto [low, high] = std::minmax({numbers[cell], numbers[next]});
    // Numbers the unordered pairs in a triangle: 2 and 5 give 15 + 2 = 17.
    const auto pod = static_cast<size_t>(high * (high + 1) / 2 + low);
    if (used[pod]) return;
    used[pod] = true;
    partners[cell] = static_cast<int>(next);
    partners[next] = static_cast<int>(cell);
    From(cell + 1);
    // Undone for the next branch, which works on the same two lists.
    partners[cell] = partners[next] = -1;
    used[pod] = false;
  }
};

// Begins with all pods alike, and turns squares of two until none is where it was.
Partners Tile(int columns, int rows, engine::Random& chance) {
  const int cells = columns * rows;
  Partners partners(static_cast<size_t>(cells));
  const auto join = [&](int cell, int next) {
    partners[static_cast<size_t>(cell)] = next;
    partners[static_cast<size_t>(next)] = cell;
  };
  // An even number of columns starts with lying pods, an odd one with standing pods, which need an
  // even number of rows.
  for (int cell = 0; cell < cells; ++cell) {
    if (columns % 2 == 0 && cell % 2 == 0) join(cell, cell + 1);
    if (columns % 2 == 1 && cell / columns % 2 == 0) join(cell, cell + columns);
  }
  for (int i = 0; i < 40 * cells; ++i) {
    // The upper left cell of a square; the last row and column are left out so that the square
    // fits.
    const int cell = chance.Range(0, rows - 1) * columns + chance.Range(0, columns - 1);
    const int below = cell + columns;
    const int partner = partners[static_cast<size_t>(cell)];
    if (partner == cell + 1 && partners[static_cast<size_t>(below)] == below + 1) {
      join(cell, below);
      join(cell + 1, below + 1);
    } else if (partner == below && partners[static_cast<size_t>(cell + 1)] == below + 1) {
      join(cell, cell + 1);
      join(below, below + 1);
    }
  }
  return partners;
}

}  // namespace

std::vector<Partners> Solve(const std::vector<int>& numbers, int columns, size_t most) {
  // The list must not be empty, as it has no highest number then.
  const auto count = static_cast<size_t>(std::ranges::max(numbers)) + 1;
  const std::vector<bool> unused(count * (count + 1) / 2);
  Search search{numbers, columns, most, Partners(numbers.size(), -1), unused, {}};
  search.From(0);
  return std::move(search.found);
}

Game28Puzzle MakePuzzle(int columns, int rows, int count, engine::Random& chance) {
  constexpr int kDrawn = 20;
  constexpr size_t kManySolutions = 50;
  const int cells = columns * rows;
  // Four numbers make 10 different pairs, enough for 20 cells at most.
  if (columns < 2 || rows < 2 || cells % 2 || cells > count * (count + 1))
    throw std::runtime_error("there are not enough numbers for this board");
  std::vector<std::pair<int, int>> pairs;
  for (int high = 0; high < count; ++high)
    for (int low = 0; low <= high; ++low) pairs.emplace_back(high, low);
  Game28Puzzle best;
  // One above the cap for Solve, so the first board is taken in any case. Later ones need fewer
  // solutions than the best so far, and Solve doesn't count beyond that.
  size_t fewest = kManySolutions + 1;
  for (int i = 0; i < kDrawn && fewest > 1; ++i) {
    const Partners partners = Tile(columns, rows, chance);
    std::vector<std::pair<int, int>> drawn = Draw(pairs, cells / 2, chance);
    std::vector<int> numbers(static_cast<size_t>(cells));
    for (int cell = 0; cell < cells; ++cell) {
      const int next = partners[static_cast<size_t>(cell)];
      if (next < cell) continue;
      auto [one, other] = drawn.back();
      drawn.pop_back();
      // The pairs have the higher number first; a coin keeps that from showing on the board.
      if (chance.Range(0, 2)) std::swap(one, other);
      numbers[static_cast<size_t>(cell)] = one;
      numbers[static_cast<size_t>(next)] = other;
    }
    const size_t solutions = Solve(numbers, columns, std::min(fewest, kManySolutions)).size();
    if (solutions >= fewest) continue;
    fewest = solutions;
    best = {Game28Board(numbers), partners};
  }
  return best;
}

}  // namespace game28
