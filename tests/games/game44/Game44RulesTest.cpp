/*
 * Builds boards for the configured rounds and checks that their counts and formulas hold and that
 * they can be played to the end. Each board comes from the size of its map, the round's row and a
 * random source. Boards that leave nothing to fill or have no fitting formula must be refused by
 * the constructor.
 */
#include <algorithm>

#include "games/game44/Game44Rules.h"
#include "tests/games/Puzzle.h"

namespace game44 {
namespace {

using Game44RulesTest = PuzzleTest;

TEST_F(Game44RulesTest, EveryBoardAddsUp) {
  ForEachRound<Game44RoundConfig>(44, 40, [](const auto& row, const GameMap& sizes, auto& chance) {
    const GameMapModel& size = sizes.GetTargetMapData(row.MapSizeId);
    const Game44Map map(size.mapRow, size.mapColumn, row, chance);
    EXPECT_EQ(map.Blanks(), size.mapRow * size.mapColumn - row.NumberOfPromptNumbers);
    EXPECT_EQ(static_cast<int>(map.Offered().size()), row.SelectableNumber);
    // This row is a line of the board and hides the config row of the same name. Cells are stored
    // line by line, so with 4 columns the cell (1, 2) is number 6.
    const auto number = [&](int row, int column) {
      return map.Items()[static_cast<size_t>(row * map.Columns() + column)].Number;
    };
    // The column count is part of the loop's condition, so the check runs only on boards with four
    // columns.
    for (int row = 0; row < size.mapRow && size.mapColumn == 4; ++row)
      EXPECT_LE(number(row, 3), number(row, 2)) << "takes away more than it has just added";
    for (int column = 0; column < size.mapColumn && size.mapRow == 4; ++column)
      EXPECT_LE(number(3, column), number(2, column)) << "takes away more than it has just added";
    std::vector<int> blanks;
    for (int i = 0; i < static_cast<int>(map.Items().size()); ++i) {
      const Game44ItemModel& item = map.Items()[static_cast<size_t>(i)];
      if (item.NumType == Game44ItemNumberType::BlankNumber) blanks.push_back(i);
      if (item.NumType == Game44ItemNumberType::ResultNumber) EXPECT_GE(item.Number, 1);
    }
    // The first step puts a random offered number into a random blank, which may well be wrong.
    // The second one follows the board's own hints and returns false once there are none.
    ExpectItCanBeSolved(
        map, [&](Game44Map& board) { board.Fill(chance.Pick(blanks), chance.Pick(map.Offered())); },
        [](Game44Map& board) {
          const auto next = board.Next();
          if (next) board.Fill(next->item, next->number);
          return next.has_value();
        });
  });
}

TEST_F(Game44RulesTest, RefusesWhatNobodyCouldSolve) {
  engine::Random chance(1);
  Game44RoundConfig row;
  row.NumberOfPromptNumbers = 9;
  // Nine prompts fill a 3 by 3 board completely, while 3 by 6 still leaves nine blanks and so
  // fails for its length.
  EXPECT_THROW(Game44Map(3, 3, row, chance), std::runtime_error);  // no blank
  EXPECT_THROW(Game44Map(3, 6, row, chance), std::runtime_error);  // no formula so long
  row.SelectableNumber = 6;
  EXPECT_NE(row.Fault(), "");
}

}  // namespace
}  // namespace game44
