/*
 * Checks the round settings, keeps the digits of a square board and makes new puzzles.
 * `MakePuzzle` grows fields, fills them by trying digits, then empties cells as long as `Certain`
 * can fill them again. So a puzzle can be finished without guessing and has a single answer. The
 * board treats rows, columns and fields alike as units, which both the clash test and the
 * reasoning walk through.
 */
#include "games/game20/Game20Rules.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

namespace game20 {

EXPOSE(Game20RoundConfig, passId, palaceNum, knownCount)

void Game20RoundConfig::Read(Columns& row) {
  row("RoundId", passId)("PalaceCount", palaceNum)("KnownCount", knownCount);
}

std::string Game20RoundConfig::Fault() const {
  const int cells = palaceNum * palaceNum;
  if (palaceNum < 4 || palaceNum > 7) return "the board has 4 to 7 digits";
  // At least four tenths have to be given: with five digits that is 10 of 25 cells, with seven it
  // is 20 of 49, since 19 gives 190 against 196.
  if (knownCount * 10 < cells * 4) return "too few digits are given to go on from";
  if (knownCount >= cells) return "nothing is left to do";
  return {};
}

Game20Board::Game20Board(int size, std::vector<int> fields)
    : size_(size), fields_(std::move(fields)), digits_(fields_.size()) {
  if (size < 1 || fields_.size() != static_cast<size_t>(Cells()))
    throw std::runtime_error("the fields don't fill the board");
  units_.resize(static_cast<size_t>(3 * size));
  // `at` throws when a field number is `size` or more, as there is no unit for it.
  for (int cell = 0; cell < Cells(); ++cell)
    for (const size_t unit : UnitsOf(cell)) units_.at(unit).push_back(cell);
}

std::array<size_t, 3> Game20Board::UnitsOf(int cell) const {
  const auto at = [](int unit) { return static_cast<size_t>(unit); };
  // Rows come first, then columns, then fields: with size 5, cell 7 is in units 1 and 7, and in 10
  // plus its field.
  return {at(cell / size_), at(size_ + cell % size_), at(2 * size_ + FieldOf(cell))};
}

int Game20Board::EmptyCount() const {
  return static_cast<int>(std::count(digits_.begin(), digits_.end(), 0));
}

// The cell itself is left out, so that `IsClash` can ask about a digit that already stands there.
bool Game20Board::CanTake(int cell, int digit) const {
  for (const size_t unit : UnitsOf(cell))
    for (const int other : units_[unit])
      if (other != cell && DigitOf(other) == digit) return false;
  return true;
}

bool Game20Board::IsSolved() const {
  for (int cell = 0; cell < Cells(); ++cell)
    if (!DigitOf(cell) || IsClash(cell)) return false;
  return true;
}

std::vector<Game20Board::Step> Game20Board::Certain() const {
  // Sets of digits, one bit each.
  std::vector<unsigned> taken(units_.size()), options(digits_.size());
  // An empty cell sets bit 0, which does no harm because digits are read from bit 1 on.
  for (size_t unit = 0; unit < units_.size(); ++unit)
    for (const int cell : units_[unit]) taken[unit] |= 1u << DigitOf(cell);
  std::vector<Step> steps;
  for (int cell = 0; cell < Cells(); ++cell) {
    if (DigitOf(cell)) continue;
    // The digits of the three units are joined, then flipped. If 1, 3 and 4 are taken on a board
    // of four, 2 is the one digit left and makes a step.
    unsigned& free = options[static_cast<size_t>(cell)];
    for (const size_t unit : UnitsOf(cell)) free |= taken[unit];
    free = ~free;
    int digits = 0, last = 0;
    for (int digit = 1; digit <= size_; ++digit)
      if (free >> digit & 1) ++digits, last = digit;
    if (digits == 1) steps.push_back({cell, last});
  }
  // Filled cells kept 0 as their options, so they offer no place. A digit that the unit already
  // holds finds none either.
  for (const std::vector<int>& unit : units_)
    for (int digit = 1; digit <= size_; ++digit) {
      int places = 0, last = 0;
      for (const int cell : unit)
        if (options[static_cast<size_t>(cell)] >> digit & 1) ++places, last = cell;
      if (places == 1) steps.push_back({last, digit});
    }
  return steps;
}

// ---- A new board

namespace {

// Fields of as many cells as there are digits; empty when one was shut in before it was complete.
std::vector<int> GrowFields(int size, engine::Random& chance) {
  std::vector<int> fields(static_cast<size_t>(size * size), -1);
  const auto beside = [&](int cell) {
    std::vector<int> free;
    const int row = cell / size, column = cell % size;
    const auto add = [&](bool isThere, int other) {
      if (isThere && fields[static_cast<size_t>(other)] < 0) free.push_back(other);
    };
    add(row > 0, cell - size);
    add(row < size - 1, cell + size);
    add(column > 0, cell - 1);
    add(column < size - 1, cell + 1);
    return free;
  };
  for (int field = 0; field < size; ++field) {
    // From the left, so that no cell is left behind.
    int first = 0;
    for (int at = 0; at < size * size; ++at) {
      // Goes down one column after the other: with size 4, `at` 1 is cell 4 and `at` 4 is cell 1.
      first = at % size * size + at / size;
      if (fields[static_cast<size_t>(first)] < 0) break;
    }
    std::vector<int> cells{first};
    fields[static_cast<size_t>(first)] = field;
    while (static_cast<int>(cells.size()) < size) {
      std::vector<int> free;
      // The earliest cell with a free neighbour grows first, which tends to keep the field close
      // together.
      for (size_t i = 0; i < cells.size() && free.empty(); ++i) free = beside(cells[i]);
      if (free.empty()) return {};
      cells.push_back(chance.Pick(free));
      fields[static_cast<size_t>(cells.back())] = field;
    }
  }
  return fields;
}

// Fills the empty cells from there on; gives up after so many tries.
bool Fill(Game20Board& board, int cell, int& tries, engine::Random& chance) {
  if (cell == board.Cells()) return true;
  std::vector<int> digits(static_cast<size_t>(board.Size()));
  std::iota(digits.begin(), digits.end(), 1);
  chance.Shuffle(digits);
  for (const int digit : digits) {
    if (!board.CanTake(cell, digit)) continue;
    if (--tries < 0) return false;
    board.Put(cell, digit);
    if (Fill(board, cell + 1, tries, chance)) return true;
    board.Put(cell, 0);
  }
  return false;
}

// Works on its own copy, so the caller's board stays as it is. Counting the empty cells is enough:
// from digits of a correctly filled board, certain steps lead back to that same board.
bool CanBeReasoned(Game20Board board) {
  for (auto steps = board.Certain(); !steps.empty(); steps = board.Certain())
    for (const auto& [cell, digit] : steps) board.Put(cell, digit);
  return board.EmptyCount() == 0;
}

}  // namespace

Game20Puzzle MakePuzzle(int size, int known, engine::Random& chance) {
  for (int attempt = 0; attempt < 1000; ++attempt) {
    const std::vector<int> fields = GrowFields(size, chance);
    if (fields.empty()) continue;
    Game20Puzzle puzzle{{size, fields}, {}};
    Game20Board& board = puzzle.board;
    int tries = 50 * board.Cells();
    if (!Fill(board, 0, tries, chance)) continue;
    std::vector<int> cells;
    for (int cell = 0; cell < board.Cells(); ++cell) {
      puzzle.answers.push_back(board.DigitOf(cell));
      cells.push_back(cell);
    }
    // A digit stays where the others would not lead to it.
    chance.Shuffle(cells);
    int open = board.Cells() - known;
    // One pass is enough, as a digit that was needed is still needed when fewer others stand. With
    // size 5 and 10 known, 15 cells must open; when fewer do, a new board is tried.
    for (const int cell : cells) {
      if (open == 0) break;
      const int digit = board.DigitOf(cell);
      board.Put(cell, 0);
      if (CanBeReasoned(board))
        --open;
      else
        board.Put(cell, digit);
    }
    if (open == 0) return puzzle;
  }
  throw std::runtime_error("no board with so few digits");
}

}  // namespace game20
