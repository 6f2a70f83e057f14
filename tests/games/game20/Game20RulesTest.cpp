/*
 * Checks the digit board without any scene. Fixed boards of 4 x 4 are compared with the clashes
 * and the end they should give; then puzzles of four sizes are made from 25 seeds each and solved
 * with the steps of Certain alone. A puzzle that needs a guess runs out of steps before it is
 * solved, and the trace names its size and seed.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "games/game20/Game20Rules.h"

namespace game20 {
namespace {

// Four squares of four cells.
Game20Board Squares(const std::string& digits) {
  // The list gives the field of each cell, row by row: cell 6, in row 1 and column 2, belongs to
  // field 1.
  Game20Board board(4, {0, 0, 1, 1, 0, 0, 1, 1, 2, 2, 3, 3, 2, 2, 3, 3});
  // A '0' leaves the cell empty, and at() throws if there are fewer than 16 digits.
  for (int cell = 0; cell < 16; ++cell) board.Put(cell, digits.at(static_cast<size_t>(cell)) - '0');
  return board;
}

TEST(Game20RulesTest, ClashesAndTheEndFollowFromWhatStandsThere) {
  const struct {
    const char *what, *digits;
    std::vector<int> clashes;
    bool isSolved;
  } cases[] = {
      {"solved", "1234341221434321", {}, true},
      {"solved otherwise", "2134341212434321", {}, true},
      {"one is missing", "1234341221434320", {}, false},
      {"twice in a row", "1001000000000000", {0, 3}, false},
      {"twice in a column", "0200000000000200", {1, 13}, false},
      {"twice in a field", "0000000000300003", {10, 15}, false},
      {"three at once", "1001000000001000", {0, 3, 12}, false},
      {"full, but wrong", "1234341221434322", {7, 14, 15}, false},
  };
  for (const auto& [what, digits, clashes, isSolved] : cases) {
    SCOPED_TRACE(what);
    const Game20Board board = Squares(digits);
    std::vector<int> found;
    // Cells are found in rising order, as the cases list them. In "three at once" cell 0 shares
    // its row with 3 and its column with 12, so all three clash though 3 and 12 don't meet.
    for (int cell = 0; cell < 16; ++cell)
      if (board.IsClash(cell)) found.push_back(cell);
    EXPECT_EQ(board.IsSolved(), isSolved);
    EXPECT_EQ(found, clashes);
  }
}

// The fields hang together, and nobody ever has to guess.
TEST(Game20RulesTest, EveryBoardCanBeReasonedToItsEnd) {
  // Size and number of given digits: 4 with 7 leaves 9 of 16 cells empty, 7 with 20 leaves 29 of
  // 49.
  const std::pair<int, int> kinds[] = {{4, 7}, {5, 11}, {6, 15}, {7, 20}};
  for (const auto& [size, known] : kinds)
    for (uint64_t seed = 0; seed < 25; ++seed) {
      SCOPED_TRACE(std::to_string(size) + " digits, seed " + std::to_string(seed));
      engine::Random chance(seed);
      auto [board, answers] = MakePuzzle(size, known, chance);
      EXPECT_EQ(board.EmptyCount(), size * size - known);
      std::vector<int> parts(static_cast<size_t>(size));  // neighbours of one field
      for (int cell = 0; cell < board.Cells(); ++cell) {
        const auto joins = [&](int other) { return board.FieldOf(cell) == board.FieldOf(other); };
        // The checks of column and row keep to the board: with 4 columns, cell 4 must not take
        // cell 3, the end of the row above, for its left neighbour.
        const bool isJoined = (cell % size && joins(cell - 1)) ||
                              (cell >= size && joins(cell - size)) ||
                              (cell % size < size - 1 && joins(cell + 1)) ||
                              (cell + size < board.Cells() && joins(cell + size));
        EXPECT_TRUE(isJoined);
        ++parts.at(static_cast<size_t>(board.FieldOf(cell)));
      }
      EXPECT_EQ(parts, std::vector<int>(static_cast<size_t>(size), size));
      // The steps are worked out anew after every digit, since each one can make others certain.
      for (auto steps = board.Certain(); !steps.empty(); steps = board.Certain())
        board.Put(steps.front().cell, steps.front().digit);
      ASSERT_TRUE(board.IsSolved());
      for (int cell = 0; cell < board.Cells(); ++cell)
        EXPECT_EQ(board.DigitOf(cell), answers.at(static_cast<size_t>(cell)));
    }
}

}  // namespace
}  // namespace game20
