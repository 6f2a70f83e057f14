/*
 * Checks how maps are made and how lines are drawn on them. A stroke is a Press on its first cell,
 * an Enter for each further one and a Release. The first test draws each line of a made map along
 * its own cells, and the map may be solved only after the last; the second runs short strokes over
 * one small map and compares the last answer and both lines.
 */
#include <gtest/gtest.h>

#include "games/game21/Game21Rules.h"

namespace game21 {
namespace {

// Drawn from station to station, the lines that a map was cut into solve it.
TEST(Game21RulesTest, EveryMapCanBeSolved) {
  // All maps come from this one generator, so a change in the list of sizes changes the maps of
  // the sizes after it.
  engine::Random chance(1);
  for (const auto& [rows, columns, lines] : {std::tuple{3, 3, 2},
                                             {3, 3, 3},
                                             {4, 4, 3},
                                             {5, 5, 5},
                                             {4, 7, 5},
                                             {6, 6, 6},
                                             {8, 8, 7},
                                             {8, 8, 9}})
    for (int seed = 0; seed < 60; ++seed) {
      SCOPED_TRACE(std::to_string(rows) + " x " + std::to_string(columns));
      const std::vector<Line> map = MakeMap(rows, columns, lines, chance);
      ASSERT_EQ(static_cast<int>(map.size()), lines);
      Game21Tracks tracks(columns, map);
      for (const Line& line : map) {
        // A line needs a station at either end and a cell between them. Hence 3 x 3 holds three
        // lines at most, and the request for four below, which would take 12 of 9 cells, has to
        // throw.
        ASSERT_GE(line.size(), 3u);
        ASSERT_FALSE(tracks.IsSolved());
        ASSERT_TRUE(tracks.Press(line.front()));
        for (size_t i = 1; i < line.size(); ++i)
          ASSERT_EQ(tracks.Enter(line[i]), i + 1 == line.size() ? Game21Tracks::Step::Completed
                                                                : Game21Tracks::Step::Changed);
        tracks.Release();
      }
      EXPECT_TRUE(tracks.IsSolved());
    }
  EXPECT_THROW(MakeMap(3, 3, 4, chance), std::runtime_error);
}

//   0a  1   2a
//   3b  4   5
//   6   7   8b
TEST(Game21RulesTest, LinesAreDrawnCutAndOverwritten) {
  using Step = Game21Tracks::Step;
  // The stations are 0 and 2 for the first line, 3 and 8 for the second; the strokes find their
  // own ways between them.
  const std::vector<Line> map{{0, 1, 2}, {3, 4, 5, 6, 7, 8}};
  // Cells to enter after the press on the first one; the lines and the last answer that follow.
  const struct {
    const char* what;
    // Strokes of one case share the same tracks, so a later one meets what the earlier left: {0,
    // 1, 4} takes cell 4 from {3, 4, 5, 8}, and that line is gone.
    std::vector<Line> strokes;
    Step last;
    Line first, second;
  } cases[] = {
      {"joined", {{0, 1, 2}}, Step::Completed, {0, 1, 2}, {}},
      {"an empty cell starts nothing", {{4, 1}}, Step::None, {}, {}},
      {"a far cell is left out", {{0, 1, 8}}, Step::None, {0, 1}, {}},
      {"back over itself", {{3, 4, 7, 4}}, Step::Changed, {}, {3, 4}},
      {"a jump back", {{3, 6, 7, 4, 5, 6}}, Step::Changed, {}, {3, 6}},
      {"no way through a foreign station", {{3, 0}}, Step::Changed, {}, {3}},
      {"goes on beside it", {{0, 1, 4, 3, 5}}, Step::Changed, {0, 1, 4, 5}, {}},
      {"the other line goes whole", {{3, 4, 5, 8}, {0, 1, 4}}, Step::Overwritten, {0, 1, 4}, {}},
      {"goes on from its middle", {{3, 4, 5, 8}, {4, 7}}, Step::Changed, {}, {3, 4, 7}},
      {"a press alone changes nothing", {{3, 4, 5, 8}, {8}}, Step::None, {}, {3, 4, 5, 8}},
      {"begins anew at either station", {{3, 4, 5, 8}, {8, 7}}, Step::Changed, {}, {8, 7}},
      {"nothing follows a joined line", {{0, 1, 2, 5}}, Step::None, {0, 1, 2}, {}},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    Game21Tracks tracks(3, map);
    Step last = Step::None;
    for (const Line& stroke : one.strokes) {
      // Begun anew for each stroke, so that a refused press, or one without further cells, reads
      // as None and not as the answer to the stroke before.
      last = Step::None;
      if (tracks.Press(stroke.front()))
        for (size_t i = 1; i < stroke.size(); ++i) last = tracks.Enter(stroke[i]);
      tracks.Release();
    }
    EXPECT_EQ(last, one.last);
    EXPECT_EQ(tracks.Lines()[0], one.first);
    EXPECT_EQ(tracks.Lines()[1], one.second);
    EXPECT_FALSE(tracks.IsSolved());
  }
}

}  // namespace
}  // namespace game21
