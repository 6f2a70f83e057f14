/*
 * Checks the rules of the sliding puzzle by playing its boards directly. Picture builds a finished
 * board, Scramble or Mix disorders it, and FindWay returns the cells to slide, which
 * ExpectFinished plays one by one. The last test leaves the board alone and sums two rounds in the
 * checkpoint model.
 */
#include <numeric>

#include "games/game24/Game24CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game24 {
namespace {

Game24Board Picture(int columns, int rows, int gap) {
  std::vector<int> parts(static_cast<size_t>(columns * rows));
  std::iota(parts.begin(), parts.end(), 1);
  // The part that belongs in the gap's cell is the one left out: Picture(3, 3, 4) is 1 2 3 4, gap,
  // 6 7 8 9.
  parts[static_cast<size_t>(gap)] = kGap;
  return {columns, rows, parts};
}

// The board comes by value, so the caller can go on with its own mixed one after the slides.
void ExpectFinished(Game24Board board) {
  const std::vector<int> way = FindWay(board);
  for (const int cell : way) ASSERT_TRUE(board.Slide(cell));
  EXPECT_TRUE(board.IsFinished()) << "after " << way.size() << " slides";
}

// Whatever chance mixes and a help changes can be put in order again.
TEST(Game24RulesTest, EveryBoardCanBeFinished) {
  engine::Random chance(1);
  const struct {
    int columns, rows, gap;
    float extent;
    int moved;
  } cases[] = {{3, 3, 8, 0.1f, 3},   {3, 3, 7, 0.1f, 4},  {3, 3, 4, 0.1f, 7},
               {4, 3, 0, 0.2f, 7},   {4, 4, 15, 0.2f, 7}, {4, 4, 5, 0.9f, 12},
               {5, 4, 13, 0.7f, 16}, {5, 5, 24, 0.5f, 20}};
  for (const auto& [columns, rows, gap, extent, moved] : cases)
    for (int i = 0; i < 12; ++i) {
      SCOPED_TRACE(std::to_string(columns) + " x " + std::to_string(rows));
      Game24Board board = Picture(columns, rows, gap);
      board.Scramble(extent, chance);
      EXPECT_EQ(board.Gap(), gap);
      int astray = 0;
      // An extent of 0.1 lets parts stray one row and one column from the gap. With the gap in a
      // corner that is a 2 x 2 square, so all 3 parts in it must be astray.
      const int reach = static_cast<int>(extent * 10);
      for (int cell = 0; cell < columns * rows; ++cell) {
        if (board.Home(cell) == cell) continue;
        ++astray;
        EXPECT_LE(std::abs(cell / columns - gap / columns), reach);
        EXPECT_LE(std::abs(cell % columns - gap % columns), reach);
      }
      EXPECT_GE(astray, moved);
      ExpectFinished(board);
      const int one = gap == 0 ? 1 : 0, other = gap == 2 ? 3 : 2;
      // Exchanging just two parts would make a sliding puzzle unsolvable, so Exchange has to make
      // up for that itself.
      board.Exchange(one, other);
      ExpectFinished(board);
    }
}

TEST(Game24RulesTest, ChanceDecidesLittle) {
  for (uint64_t seed = 0; seed < 40; ++seed) {
    SCOPED_TRACE(seed);
    engine::Random chance(seed);
    const size_t slides = FindWay(Mix(Picture(3, 3, 8), 0.2f, chance)).size();
    EXPECT_GE(slides, 16U);
    EXPECT_LE(slides, 40U);
  }
}

TEST(Game24RulesTest, OnlyWhatLiesBesideTheGapSlides) {
  Game24Board board = Picture(3, 3, 5);
  for (const int cell : {0, 1, 3, 5, 6, 7}) EXPECT_FALSE(board.Slide(cell)) << cell;
  EXPECT_TRUE(board.Slide(4));
  EXPECT_FALSE(board.IsFinished());
  // Slide(4) has moved the gap to 4, so the same part goes back from 5.
  EXPECT_TRUE(board.Slide(5));
  EXPECT_TRUE(board.IsFinished());
  EXPECT_THROW(Game24Board(3, 3, {1, 2, 3, 4, 5, 6, 7, 8}), std::runtime_error);
  EXPECT_THROW(Game24Board(2, 2, {1, 1, 2, kGap}), std::runtime_error);
}

using Game24StatisticsTest = UiTest;

TEST_F(Game24StatisticsTest, CoverAllRounds) {
  Game24CheckPointDataModel model;
  EXPECT_EQ(model.GenDepthData().history_move_effectiveness(), 0);
  GameRoundConfig round;
  for (const auto& [slides, looked] : {std::pair{12, 1.5f}, std::pair{20, 2.25f}}) {
    model.RefreshRoundData(&round);
    model.Record().set_total_move_count(slides);
    model.Record().set_look_total_time(looked);
  }
  model.playTime = 40.004f;
  const wire::Game24DepthData all = model.GenDepthData();
  EXPECT_EQ(all.total_move_count(), 32);
  EXPECT_FLOAT_EQ(all.look_total_time(), 6.75f);
  EXPECT_FLOAT_EQ(all.play_time(), 40);
  // 32 slides in 40 seconds; the play time has been rounded from 40.004.
  EXPECT_FLOAT_EQ(all.history_move_effectiveness(), 0.8f);
}

}  // namespace
}  // namespace game24
