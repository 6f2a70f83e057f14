#include <gtest/gtest.h>

#include "foundation/JsonData.h"
#include "game/GameConfig.h"
#include "game/kit/GameMap.h"
#include "games/game28/Game28Rules.h"
#include "tests/games/GameTest.h"

namespace game28 {
namespace {

class Game28RulesTest : public GameTest {};

// Every round of the table can be made, and the judge takes each solution that there is.
TEST_F(Game28RulesTest, EachSolutionCounts) {
  const GameMap maps(GameConfig::tables("Game28MapSizeConfig", 28));
  for (const JsonData& json : GameConfig::tables("Game28PassConfig", 28)) {
    GameRoundConfig round;
    round.DecodeJsonData(28, json, 0);
    const auto& row = static_cast<const Game28RoundConfig&>(*round.row);
    const GameMapModel& map = maps.GetTargetMapData(row.MapId);
    for (unsigned seed = 0; seed < 20; ++seed) {
      SCOPED_TRACE(testing::Message() << "round " << row.RoundId << " seed " << seed);
      engine::Random chance(seed);
      const Game28Puzzle puzzle = MakePuzzle(map.mapColumn, map.mapRow, row.Count, chance);
      std::vector<Partners> solutions = Solve(puzzle.board.Numbers(), map.mapColumn, 60);
      EXPECT_TRUE(std::ranges::find(solutions, puzzle.answer) != solutions.end());
      for (const Partners& solution : solutions) {
        Game28Board board = puzzle.board;
        for (int cell = 0; cell < board.Cells(); ++cell) {
          const int next = solution[static_cast<size_t>(cell)];
          if (next < cell) continue;
          EXPECT_FALSE(board.IsSolved());
          ASSERT_TRUE(board.Connect(cell, next));
        }
        EXPECT_TRUE(board.IsSolved());
      }
    }
  }
}

TEST_F(Game28RulesTest, PodsMakeRoomForEachOther) {
  // 0 1 1
  // 1 0 1
  Game28Board board({0, 1, 1, 1, 0, 1});
  EXPECT_TRUE(board.Connect(0, 1));
  EXPECT_TRUE(board.Connect(4, 3));
  EXPECT_TRUE(board.Connect(5, 2));
  EXPECT_TRUE(board.IsFull());
  EXPECT_EQ(board.Alike(), (std::vector{0, 3}));
  EXPECT_TRUE(board.Connect(1, 4));  // both had another partner
  EXPECT_EQ(board.Pods(), (std::set<std::pair<int, int>>{{1, 4}, {2, 5}}));
  EXPECT_FALSE(board.Connect(4, 1));   // again: it opens
  EXPECT_FALSE(board.Connect(2, -1));  // so does the rim
  EXPECT_FALSE(board.Connect(0, -1));
  EXPECT_TRUE(board.Pods().empty());

  board.Connect(0, 1);
  board.Cut(1, 0);
  EXPECT_TRUE(board.Pods().empty());
  EXPECT_EQ(board.Cuts().size(), 1u);
  board.Cut(0, 1);
  EXPECT_TRUE(board.Cuts().empty());
  board.Cut(0, 1);
  board.Cut(0, -1);
  board.Connect(0, 3);
  EXPECT_EQ(board.Cuts().size(), 1u);
  board.Connect(0, 1);
  EXPECT_TRUE(board.Cuts().empty());
}

}  // namespace
}  // namespace game28
