#include <gtest/gtest.h>

#include <random>

#include "eval/battle/Rules.h"

using battle::Board;
using battle::Line;

namespace {

std::vector<std::pair<int, Line>> AllLines() {
  std::vector<std::pair<int, Line>> all;
  for (int net : {0, 1})
    for (int row = 0; row < Board::kRows; ++row)
      for (int column = 0; column < Board::kColumns; ++column)
        for (const Line& line :
             {Line{{row, column}, {row, column + 1}}, Line{{row, column}, {row + 1, column}}})
          if (Board::IsLine(line)) all.emplace_back(net, line);
  return all;
}

TEST(BattleRulesTest, AFullBoardHasExactlyOneWinnerWhoeverDrawsWhat) {
  for (unsigned seed = 0; seed < 500; ++seed) {
    std::mt19937 random(seed);
    auto lines = AllLines();
    std::ranges::shuffle(lines, random);
    Board board;
    for (const auto& [net, line] : lines)
      if (board.CanDraw(net, line)) board.Draw(net, line);
    EXPECT_NE(board.HasWon(0), board.HasWon(1)) << seed;
  }
}

TEST(BattleRulesTest, ADrawnLineClosesExactlyTheOneThatCrossesIt) {
  for (const auto& [net, line] : AllLines()) {
    Board board;
    board.Draw(net, line);
    const auto crossing = Board::Crossing(net, line);
    for (const auto& [other, each] : AllLines()) {
      const bool isSame = other == net && each.Text() == line.Text();
      const bool isCrossing =
          other != net && crossing && Board::Middle(other, each) == Board::Middle(other, *crossing);
      EXPECT_EQ(board.CanDraw(other, each), !isSame && !isCrossing) << line.Text() << each.Text();
    }
  }
  // Seen on the board: the first step down in the middle lies between two dots of the other net.
  EXPECT_EQ(Board::Crossing(0, {{0, 2}, {1, 2}})->Text(), "2,4|3,4");
}

TEST(BattleRulesTest, OnlyWholeMovesAreRead) {
  EXPECT_EQ(Line::Read("0,1|1,1")->Text(), "0,1|1,1");
  for (const char* text : {"", "0,1", "0,1|1", "0,1|1,", "0,1|1,1 ", "a,1|1,1", "0;1|1,1"})
    EXPECT_FALSE(Line::Read(text)) << text;
  for (const char* text : {"0,0|0,2", "0,4|0,5", "5,0|6,0", "0,0|1,1", "-1,0|0,0", "1,1|1,1"})
    EXPECT_FALSE(Board::IsLine(*Line::Read(text))) << text;
}

// An attentive user wins about half of the games.
TEST(BattleRulesTest, InventedPlayersCanBeBeatenButDoNotGiveItAway) {
  constexpr int kGames = 600;
  int won = 0;
  std::mt19937 random(1);
  const auto pick = [&](size_t count) { return random() % count; };
  for (int game = 0; game < kGames; ++game) {
    Board board;
    int net = game % 2;
    for (;; net = 1 - net) {
      const auto line = board.Choose(net, net == 1 && pick(5) == 0, pick);
      ASSERT_TRUE(line && board.CanDraw(net, *line));
      board.Draw(net, *line);
      if (board.HasWon(net)) break;
    }
    won += net == 0;
  }
  EXPECT_GT(won, kGames * 2 / 5);
  EXPECT_LT(won, kGames * 3 / 4);
}

}  // namespace
