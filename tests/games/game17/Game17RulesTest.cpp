/*
 * Checks that the plates dealt for a weight can reach it and that the search finds them. The first
 * test deals groups and lets FindSum pick the plates; the second holds FindSum against fixed
 * lists, since the first relies on it.
 */
#include <gtest/gtest.h>

#include <numeric>
#include <set>

#include "games/game17/Game17Rules.h"

namespace game17 {
namespace {

TEST(Game17RulesTest, EveryGroupHasItsSum) {
  const struct {
    int low, high, form, others;
  } rows[] = {{4, 4, 2, 1}, {8, 15, 2, 2}, {10, 10, 3, 4}, {22, 40, 4, 5}, {36, 80, 5, 8}};
  for (const auto& [low, high, form, others] : rows)
    for (uint64_t seed = 0; seed < 200; ++seed) {
      SCOPED_TRACE(std::to_string(form) + " plates, seed " + std::to_string(seed));
      engine::Random chance(seed);
      Game17RoundConfig row;
      row.targetMin = low;
      row.targetMax = high;
      row.formTargetCount = form;
      row.interfereCount = others;
      ASSERT_EQ(row.Fault(), "");
      const Game17Group group = MakeGroup(row, chance);
      EXPECT_TRUE(group.target >= low && group.target <= high);
      const std::set<int> plates(group.plates.begin(), group.plates.end());
      // A set drops equal weights, so it has this size only if all plates differ.
      EXPECT_EQ(plates.size(), static_cast<size_t>(form + others)) << "one weighs like another";
      EXPECT_GE(*plates.begin(), 1);
      int sum = 0;
      // FindSum returns places in the list, not weights. If it found nothing the sum would stay 0,
      // below the smallest target of 4.
      for (const int i : FindSum(group.plates, group.target))
        sum += group.plates.at(static_cast<size_t>(i));
      EXPECT_EQ(sum, group.target);
    }
}

TEST(Game17RulesTest, NoSumIsOverlooked) {
  // In the first case the places 0, 2 and 4 hold 1 + 2 + 3 = 6. A weight that can't be reached, a
  // negative one and an empty list all give an empty result.
  const struct {
    std::vector<int> plates;
    int weight;
    std::vector<int> found;
  } cases[] = {
      {{1, 9, 2, 8, 3}, 6, {0, 2, 4}},  // neither neighbours nor a pair
      {{4, 7, 2}, 6, {0, 2}},
      {{5, 1, 4}, 5, {0}},  // the fewest
      {{4, 7, 2}, 8, {}},
      {{4, 7, 2}, -1, {}},
      {{}, 3, {}},
  };
  for (const auto& [plates, weight, found] : cases) EXPECT_EQ(FindSum(plates, weight), found);
}

}  // namespace
}  // namespace game17
