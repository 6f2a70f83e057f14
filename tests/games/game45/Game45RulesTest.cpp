/*
 * Fills number plates by plain reasoning, checks the magic squares on their own, and then plays
 * the game itself to see how it tints and counts entries. A board is a square grid whose lines run
 * in two directions, with cells stored one line after the other. Numbers are typed digit by digit,
 * so a number can be on the board before it is finished. The last two tests are about such
 * moments.
 */
#include <optional>
#include <set>

#include "foundation/JsonData.h"
#include "game/GameConfig.h"
#include "games/game45/Game45Node.h"
#include "tests/games/GameTest.h"

namespace game45 {
namespace {

constexpr int kNone = Game45Board::kEmpty;

// The highest digit goes in first, and each digit must be accepted. For 321 the board gets 3, 2
// and 1.
void Type(Game45Board& board, int cell, int num) {
  for (const char digit : std::to_string(num)) EXPECT_TRUE(board.AddNum(cell, digit - '0'));
}

// The number that a ring or a sector of the board lacks, and where; nothing if it lacks another
// count of them.
std::optional<std::pair<int, int>> Missing(const Game45Board& board, int first, int step) {
  // The total loses each number found on the line, so 1 and 6 under a total of 15 leave 8. The
  // empty marker also stands for "no gap seen yet", so it must not be a valid cell index. A second
  // gap ends the search without a result.
  int cell = kNone, rest = board.Total();
  for (int i = 0; i < board.Size(); ++i) {
    const int at = first + i * step;
    if (board.Num(at) != kNone)
      rest -= board.Num(at);
    else if (std::exchange(cell, at) != kNone)
      return {};
  }
  return cell == kNone ? std::nullopt : std::optional(std::pair(cell, rest));
}

class Game45RulesTest : public GameTest {};

// Each round of the table, over many seeds, begun where only one number is missing.
TEST_F(Game45RulesTest, EveryPlateCanBeFilled) {
  for (const JsonData& json : GameConfig::tables("Game45PassConfig", 45)) {
    GameRoundConfig config;
    config.DecodeJsonData(45, json, 0);
    const auto& round = static_cast<const Game45RoundConfig&>(*config.row);
    for (unsigned seed = 0; seed < 30; ++seed) {
      SCOPED_TRACE(testing::Message() << "round " << round.RoundId << " seed " << seed);
      engine::Random chance(seed);
      Game45Board board(round, chance);
      int prompts = 0;
      for (int cell = 0; cell < board.Cells(); ++cell) {
        EXPECT_FALSE(board.IsSolved());
        EXPECT_FALSE(board.IsRepetition(cell));
        prompts += board.IsPrompt(cell);
      }
      EXPECT_EQ(prompts, round.NumberOfPromptNumbers);
      // Filling one gap can leave a crossing line with a single gap, so the passes are repeated.
      // If each pass fills at least one cell, as many passes as cells are enough. For size 3 and i
      // = 1 the two lines are the cells 3, 4, 5 and 1, 4, 7.
      for (int step = 0; step < board.Cells(); ++step)
        for (int i = 0; i < board.Size(); ++i)
          for (const auto& line : {std::pair{i * board.Size(), 1}, {i, board.Size()}})
            if (const auto missing = Missing(board, line.first, line.second))
              Type(board, missing->first, missing->second);
      EXPECT_TRUE(board.IsSolved());
    }
  }
}

TEST_F(Game45RulesTest, SquaresOfEverySizeAddUp) {
  for (int size = 3; size <= 18; ++size) {
    SCOPED_TRACE(size);
    const std::vector<int> square = MagicSquare(size);
    const auto sum = [&](int first, int step) {
      int all = 0;
      for (int i = 0; i < size; ++i) all += square.at(static_cast<size_t>(first + i * step));
      return all;
    };
    // The numbers from 1 to size² add up to size² * (size² + 1) / 2, shared evenly by the lines.
    // Size 3 gives 45 / 3 = 15.
    const int total = size * (size * size + 1) / 2;
    for (int i = 0; i < size; ++i) {
      EXPECT_EQ(sum(i * size, 1), total);
      EXPECT_EQ(sum(i, size), total);
    }
    // The two diagonals: for size 3 the cells 0, 4, 8 and then 2, 4, 6.
    EXPECT_EQ(sum(0, size + 1), total);
    EXPECT_EQ(sum(size - 1, size - 1), total);
    EXPECT_EQ(std::set(square.begin(), square.end()).size(), square.size());
  }
}

TEST_F(Game45RulesTest, SumsAndRepetitionsDecide) {
  // Another square than the one that was made, without equal diagonals.
  Game45Board board(3, 15, {1, 6, 8, 5, 7, 3, 9, 2, kNone});
  // Cell 4 already holds a 7, so both cells are repetitions until cell 8 is cleared.
  Type(board, 8, 7);
  EXPECT_TRUE(board.IsRepetition(8));
  EXPECT_TRUE(board.IsRepetition(4));
  board.ClearNum(8);
  EXPECT_FALSE(board.IsRepetition(4));
  EXPECT_FALSE(board.IsSectorRight(2));
  EXPECT_TRUE(board.IsSectorRight(0));
  Type(board, 8, 0);
  Type(board, 8, 4);  // behind a single 0
  // The 4 replaces the single 0. Now each ring and sector adds up to 15, and the plate counts as
  // solved although the diagonal 1 + 7 + 4 gives only 12.
  EXPECT_EQ(board.Num(8), 4);
  EXPECT_TRUE(board.IsSolved());
  // These digits go behind the 4 and make 4321. A fifth digit is refused and leaves the number as
  // it was.
  Type(board, 8, 321);
  EXPECT_FALSE(board.AddNum(8, 5));
  EXPECT_EQ(board.Num(8), 4321);
  // All sums are right, but every number is there three times.
  EXPECT_FALSE(Game45Board(3, 6, {1, 2, 3, 2, 3, 1, 3, 1, 2}).IsSolved());
}

class Game45PlayTest : public GameTestOf<Game45Node> {
 protected:
  static int Tinted(const std::vector<Color>& before) {
    int count = 0;
    for (int cell = 0; cell < 9; ++cell)
      count += Game().ItemAt(cell).icon->GetColor() != before[static_cast<size_t>(cell)];
    return count;
  }
};

TEST_F(Game45PlayTest, AFullPlateShowsItsWrongSumsUntilANumberChanges) {
  ASSERT_NO_FATAL_FAILURE(Play(45, 1));
  std::vector<Color> before;
  // The colours are taken before a cell is chosen, because choosing tints a cell as well.
  for (int cell = 0; cell < 9; ++cell) before.push_back(Game().ItemAt(cell).icon->GetColor());
  for (int cell = 0; cell < 9; ++cell) {
    if (Game().ItemAt(cell).vine->IsActive()) continue;  // given
    EXPECT_LE(Tinted(before), 1) << "the chosen one";
    Game().Selet(Game().ItemAt(cell));
    Game().Type('0');
    Pass(1);
  }
  // The last 0 has filled the plate, so wrong lines are now tinted too, not just the chosen cell.
  EXPECT_GE(Tinted(before), 3);
  Game().Type('C');
  EXPECT_EQ(Tinted(before), 1);
}

TEST_F(Game45PlayTest, ANumberStillTypedWhenTheTimeEndsIsNoEntry) {
  ASSERT_NO_FATAL_FAILURE(Play(45, 1));
  int typed = 0;
  for (int cell = 0; typed < 2; ++cell) {
    if (Game().ItemAt(cell).vine->IsActive()) continue;  // given
    Game().Selet(Game().ItemAt(cell));
    Game().Type('1');
    ++typed;
  }
  Manager().TimeUpGameOver();
  Pass(0.5);
  // Two numbers were typed, but the second was still open when the time ended, so only the first
  // is counted.
  EXPECT_EQ(Game().Record().total(), 1);
}

}  // namespace
}  // namespace game45
