/*
 * Tests a page of notes in which a short tune is hidden three times, using the rules alone and
 * passing the time in as a number. Pages of many shapes are searched by brute force for their
 * tune, and one page is then played through choice by choice. What a choice gives depends on the
 * earlier ones and their times, so the calls of the second test only make sense in their order.
 */
#include <gtest/gtest.h>

#include <set>

#include "games/game32/Game32Rules.h"

namespace game32 {
namespace {

using Choice = Game32Page::Choice;

Game32Page MakePage(int kinds, int tuneNotes, int rows, int columns, engine::Random& chance) {
  Game32RoundConfig round;
  round.symbolTypeCount = kinds;
  round.targetSymbolType = tuneNotes;
  return {round, rows, columns, chance};
}

// However few notes there are, and whether or not the tune repeats itself.
TEST(Game32RulesTest, EveryPageHoldsItsTuneThreeTimes) {
  engine::Random chance(1);
  for (const auto& [rows, columns, kinds, tuneNotes] : {std::tuple{3, 3, 1, 1},
                                                        {5, 5, 6, 1},
                                                        {5, 8, 1, 2},
                                                        {6, 7, 2, 3},
                                                        {7, 7, 2, 1},
                                                        {7, 4, 3, 2}})
    for (int seed = 0; seed < 300; ++seed) {
      const Game32Page page = MakePage(kinds, tuneNotes, rows, columns, chance);
      std::vector<int> found;  // rows
      // The first condition keeps a tune from running over the end of a row, and the comparison
      // from reading past the last cell. With 6 columns and a length of 3, it can start in columns
      // 0 to 3.
      for (int cell = 0; cell < rows * columns; ++cell)
        if (cell % columns + kLength <= columns &&
            std::equal(page.Tune().begin(), page.Tune().end(), page.Notes().begin() + cell))
          found.push_back(cell / columns);
      ASSERT_EQ(found.size(), 3u);
      // Rising rows mean that no row holds the tune twice.
      ASSERT_TRUE(found[0] < found[1] && found[1] < found[2]);
      std::set<int> notes(page.Tune().begin(), page.Tune().end());
      ASSERT_EQ(static_cast<int>(notes.size()), tuneNotes);
      notes.insert(page.Notes().begin(), page.Notes().end());
      ASSERT_LE(static_cast<int>(notes.size()), 2 * kinds);
    }
}

TEST(Game32RulesTest, OffByOneThenRight) {
  engine::Random chance(1);
  Game32Page page = MakePage(2, 3, 5, 6, chance);
  while (page.Find(Choice::Right, 0) % 6 == 0) page = MakePage(2, 3, 5, 6, chance);
  // The page was dealt again until its tune didn't start in column 0, so the cell before it lies
  // in the same row.
  const int tune = page.Find(Choice::Right, 0), row = tune - tune % 6;
  // The window has the cell in its middle but is held inside the row: column 2 gives 1, while 0
  // gives 0 and 5 gives 3.
  for (const auto& [column, window] : {std::pair{0, 0}, {1, 0}, {2, 1}, {4, 3}, {5, 3}})
    EXPECT_EQ(page.WindowAt(row + column), row + window);

  EXPECT_EQ(page.Choose(tune - 1, 0), Choice::Wrong);
  EXPECT_EQ(page.Choose(tune - 1, 0.9), Choice::None);  // not twice
  EXPECT_EQ(page.Choose(tune, 0.9), Choice::Right);
  EXPECT_EQ(page.Left(), 2);
  EXPECT_EQ(page.WindowAt(tune), -1);
  // Long after the first mistake the wait is no longer the reason: this window overlaps the tune
  // already found.
  EXPECT_EQ(page.Choose(tune - 1, 5), Choice::None);

  const int other = page.Find(Choice::Wrong, 5);
  EXPECT_EQ(page.Choose(other, 5), Choice::Wrong);
  // The same mistake counts again after 1.1 seconds, whereas 0.9 was too soon above.
  EXPECT_EQ(page.Choose(other, 6.1), Choice::Wrong);
  EXPECT_EQ(page.Left(), 2);
}

}  // namespace
}  // namespace game32
