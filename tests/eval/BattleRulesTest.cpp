/*
 * Tries the rules of the battle board without any page or server. Two nets of dots lie across each
 * other, and a line of one net closes the line of the other that it crosses. The tests fill boards
 * at random, compare all pairs of lines, read moves from text and let the invented player compete
 * with a simple strategy.
 */
#include <gtest/gtest.h>

#include <array>
#include <random>

#include "eval/battle/Rules.h"

using battle::Board;
using battle::Line;

namespace {

// Looks from each dot only to the right and down, so that no line comes twice; IsLine drops what
// would leave the board.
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
    // The two must differ: neither a draw nor two winners may come out, whatever the order.
    EXPECT_NE(board.HasWon(0), board.HasWon(1)) << seed;
  }
}

TEST(BattleRulesTest, ADrawnLineClosesExactlyTheOneThatCrossesIt) {
  for (const auto& [net, line] : AllLines()) {
    Board board;
    board.Draw(net, line);
    // Takes the net of the given line, but answers with a line of the other net, or with nothing
    // where none crosses.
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
  // These are well formed, so Read accepts them and can be dereferenced; their length, direction
  // or place is what IsLine refuses.
  for (const char* text : {"0,0|0,2", "0,4|0,5", "5,0|6,0", "0,0|1,1", "-1,0|0,0", "1,1|1,1"})
    EXPECT_FALSE(Board::IsLine(*Line::Read(text))) << text;
}

// One who goes on where the own way is shorter, else closes the other's, wins about half of the
// matches.
TEST(BattleRulesTest, InventedPlayersAreAsGoodAsAnAttentiveUser) {
  constexpr int kMatches = 200, kUser = 0;
  std::mt19937 random(1);
  const auto pick = [&](size_t count) { return random() % count; };
  const auto attentive = [&](const Board& board, int net) {
    const auto own = board.Missing(net, board.ShortestWay(net));
    const auto others = board.Missing(1 - net, board.ShortestWay(1 - net));
    // A tie goes to the own way: with 3 lines missing on both sides it builds, with 3 against 2 it
    // closes one of the other's.
    return own.size() <= others.size() ? own[pick(own.size())]
                                       : *Board::Crossing(1 - net, others[pick(others.size())]);
  };
  int won = 0;
  for (int match = 0; match < kMatches; ++match) {
    std::array<int, 2> games{};
    int player = kUser, userNet = 0;  // the loser begins the next game, on the other side
    for (; games[0] < 2 && games[1] < 2; userNet = 1 - userNet) {
      Board board;
      for (;; player = 1 - player) {
        const int net = player == kUser ? userNet : 1 - userNet;
        const auto line =
            player == kUser ? attentive(board, net) : board.Choose(net, pick(5) == 0, pick);
        ASSERT_TRUE(line && board.CanDraw(net, *line));
        board.Draw(net, *line);
        // Leaving here skips the change of player, so player is still the winner when the game is
        // counted, and the switch after that names the loser.
        if (board.HasWon(net)) break;
      }
      ++games[static_cast<size_t>(player)];
      player = 1 - player;
    }
    won += games[kUser] == 2;
  }
  // Between 80 and 120 of the 200 matches.
  EXPECT_NEAR(won, kMatches / 2, kMatches / 10);
}

}  // namespace
