#pragma once
#include <gtest/gtest.h>

#include "game/GameConfig.h"
#include "game/kit/GameMap.h"
#include "tests/ui/UiTest.h"

// For games where one board is solved by many moves, none of which is wrong: whatever a player has
// done, the moves that the game names next must solve it.
class PuzzleTest : public UiTest {
 protected:
  // `test(row, size, chance)` for each round of the game's table, over many seeds; `size` is that
  // of the board, if the game has such a table.
  template <class Row, class Test>
  static void ForEachRound(int game, int seeds, Test test) {
    const std::string name = "Game" + std::to_string(game);
    const GameMap sizes(GameConfig::tables(name + "MapSizeConfig", game));
    for (const JsonData& json : GameConfig::tables(name + "PassConfig", game)) {
      GameRoundConfig round;
      round.DecodeJsonData(game, json, std::atoi(json[0].Text().c_str()));
      const Row& row = static_cast<Row&>(*round.row);
      for (int seed = 0; seed < seeds && !HasFailure(); ++seed) {
        SCOPED_TRACE("round " + json[0].Text() + ", seed " + std::to_string(seed));
        engine::Random chance(static_cast<uint64_t>(seed));
        test(row, sizes, chance);
      }
    }
  }

  // `next` makes the game's own next move, or says that there is none.
  template <class Board, class Move, class Next>
  static void ExpectItCanBeSolved(Board board, Move anyMove, Next next) {
    EXPECT_FALSE(board.IsSolved()) << "nothing is left to do";
    for (int i = 0; i < 10; ++i) anyMove(board);
    constexpr int kMostMoves = 500;
    int moves = 0;
    while (!board.IsSolved() && moves < kMostMoves && next(board)) ++moves;
    EXPECT_TRUE(board.IsSolved()) << "after " << moves << " moves";
  }
};
