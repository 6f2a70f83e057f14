/*
 * Checks the number tables and the judge of touches without starting the game. Times are handed to
 * the checker as plain seconds, so that each gap is exact and no frames have to run. The order of
 * touches matters throughout, as the checker keeps its next number, its marks and its runs from
 * one call to the next.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "games/game36/Game36Rules.h"

namespace game36 {
namespace {

using Touched = Game36Checker::Touched;

TEST(Game36RulesTest, TablesHoldEachNumberOnceAroundABlankMiddle) {
  engine::Random chance(3);
  const struct {
    int side, count;
    std::vector<int> blank;
  } tables[] = {{3, 8, {4}}, {4, 12, {5, 6, 9, 10}}, {5, 24, {12}}, {6, 32, {14, 15, 20, 21}}};
  for (const auto& [side, count, blank] : tables) {
    SCOPED_TRACE(side);
    std::vector<int> table = MakeTable(side, chance);
    ASSERT_EQ(table.size(), static_cast<size_t>(side * side));
    for (const int cell : blank) EXPECT_EQ(table[static_cast<size_t>(cell)], 0);
    std::sort(table.begin(), table.end());
    // Sorting brings the blanks to the front, so number n lies at blanks + n - 1: for side 4 that
    // puts 1 at index 4 and 12 at index 15.
    for (int number = 1; number <= count; ++number)
      EXPECT_EQ(table[blank.size() + static_cast<size_t>(number) - 1], number);
  }
}

TEST(Game36RulesTest, NoTouchOfTheNextNumberIsLost) {
  Game36Checker checker(8);
  for (int number = 1; number <= 6; ++number)
    ASSERT_EQ(checker.Touch(number, number * 5), Touched::Next);
  EXPECT_EQ(checker.Touch(8, 40), Touched::Wrong);
  EXPECT_EQ(checker.Touch(8, 40.1), Touched::Nothing) << "one mistake, not two";
  EXPECT_EQ(checker.Touch(7, 40.2), Touched::Next);
  EXPECT_EQ(checker.Touch(7, 40.3), Touched::Nothing) << "a finger that taps twice";
  EXPECT_EQ(checker.Touch(7, 42.5), Touched::Wrong);
  // The mistake at 42.5 is only 0.1 seconds old, yet it mustn't swallow the right number.
  EXPECT_EQ(checker.Touch(8, 42.6), Touched::Next) << "still marked as wrong";
  EXPECT_TRUE(checker.IsDone());
}

TEST(Game36RulesTest, ARunLastsTwoSecondsFromItsFirstNumber) {
  Game36Checker checker(24);
  checker.Touch(1, 10);
  checker.Touch(2, 11);
  checker.Touch(3, 11.9);
  // The number that begins a run isn't counted: 1, 2 and 3 make 2. The next touch is 0.6 seconds
  // after the third but 2.5 after the first, so it falls outside.
  EXPECT_EQ(checker.MaxCombo(), 2);
  checker.Touch(4, 12.5);  // begins the next one
  checker.Touch(5, 13);
  checker.Touch(9, 13.1);  // ends it
  checker.Touch(6, 13.2);
  checker.Touch(7, 13.3);
  // 2 from the first run, 1 for 5 and 1 for 7. Had the mistake not ended the second run, 4 to 7
  // would have brought 3 and the total would be 5.
  EXPECT_EQ(checker.ComboTotal(), 4);
  EXPECT_EQ(checker.MaxCombo(), 2);
}

}  // namespace
}  // namespace game36
