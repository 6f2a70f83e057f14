/*
 * Checks the pea puzzle at three levels: the puzzles made for each row of the table, the rules of
 * the board, and the pods that the running game draws. Solutions are lists of partners, where
 * entry i is the cell joined with cell i, so each pair stands there twice. The tests join a pair
 * only from its lower cell, because joining it a second time opens the pod again.
 */
#include <gtest/gtest.h>

#include "foundation/JsonData.h"
#include "game/GameConfig.h"
#include "game/kit/GameMap.h"
#include "games/game28/Game28Node.h"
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
  // Cells 0 and 1 hold 0 and 1, and so do 4 and 3, while 2 and 5 hold two ones. The like pods are
  // named by their lower cells, 0 and 3.
  EXPECT_EQ(board.Alike(), (std::vector{0, 3}));
  EXPECT_TRUE(board.Connect(1, 4));  // both had another partner
  EXPECT_EQ(board.Pods(), (std::set<std::pair<int, int>>{{1, 4}, {2, 5}}));
  EXPECT_FALSE(board.Connect(4, 1));   // again: it opens
  EXPECT_FALSE(board.Connect(2, -1));  // so does the rim
  EXPECT_FALSE(board.Connect(0, -1));
  EXPECT_TRUE(board.Pods().empty());

  board.Connect(0, 1);
  // Cutting opens the pod and leaves a cut there, the same one from either side, so Cut(0, 1)
  // takes it away again.
  board.Cut(1, 0);
  EXPECT_TRUE(board.Pods().empty());
  EXPECT_EQ(board.Cuts().size(), 1u);
  board.Cut(0, 1);
  EXPECT_TRUE(board.Cuts().empty());
  board.Cut(0, 1);
  board.Cut(0, -1);
  // A cut goes when a pod is laid across it: Connect(0, 3) leaves the one between 0 and 1,
  // Connect(0, 1) removes it.
  board.Connect(0, 3);
  EXPECT_EQ(board.Cuts().size(), 1u);
  board.Connect(0, 1);
  EXPECT_TRUE(board.Cuts().empty());
}

// Pods that are alike shake where they lie, and keep their rims until they are changed.
TEST_F(Game28RulesTest, AlikePodsStayAroundTheirPeas) {
  Play(28, 1);
  auto& game = static_cast<Game28Node&>(*SingleGameManager::Instance().currentGame);
  const CellBoard& board = *game.board;
  // Six peas in two rows can be joined in three ways, and no more than one or two are right.
  const std::vector<Partners> ways{{3, 4, 5, 0, 1, 2}, {1, 0, 5, 4, 3, 2}, {3, 2, 1, 0, 5, 4}};
  // Tried on a board of its own, so the game still has no pods when the chosen way is touched in.
  const auto isWrong = [&](const Partners& way) {
    Game28Board tried(game.Peas().Numbers());
    for (int cell = 0; cell < 6; ++cell)
      if (way[static_cast<size_t>(cell)] > cell)
        tried.Connect(cell, way[static_cast<size_t>(cell)]);
    return !tried.IsSolved();
  };
  const auto way = std::ranges::find_if(ways, isWrong);
  ASSERT_TRUE(way != ways.end());
  for (int cell = 0; cell < 6; ++cell)
    if (const int next = (*way)[static_cast<size_t>(cell)]; next > cell)
      game.Touch(CellEdge::Between(board, cell, next));
  ASSERT_TRUE(game.Peas().IsFull());
  // 20 frames are 0.4 seconds, looked at one by one, since a pod that jumps away while shaking
  // might be back at the end.
  for (int frame = 0; frame < 20; ++frame) {
    Pass(0.02);
    const auto pods = game.pods->Children();
    ASSERT_EQ(pods.size(), 3u);
    for (int cell = 0; cell < 6; ++cell) {
      const Vec2 pea = board.PlaceOf(cell);
      // A pod centred between two peas is half a step from both, which leaves 0.2 steps for the
      // shaking. The next pea is over 1.1 steps away, so a neighbour's pod can't stand in.
      EXPECT_TRUE(std::ranges::any_of(pods,
                                      [&](const SceneObject* pod) {
                                        return (pod->Position() - pea).Length() <
                                               0.7f * board.Step();
                                      }))
          << "pea " << cell << " has lost its pod";
    }
  }
  const auto rims = [&] {
    return std::ranges::count_if(
        game.pods->Children(), [](const SceneObject* pod) { return pod->Find("rim")->IsActive(); });
  };
  // A copy, since the touches below change the board. Each pod stands in it once, and a touch
  // between partners opens it.
  const std::vector<int> alike = game.Peas().Alike();
  EXPECT_EQ(rims(), std::ssize(alike));
  for (const int cell : alike)
    if (const int next = game.Peas().PartnerOf(cell); next >= 0)
      game.Touch(CellEdge::Between(board, cell, next));
  Pass(0.2);
  EXPECT_EQ(rims(), 0);
}

}  // namespace
}  // namespace game28
