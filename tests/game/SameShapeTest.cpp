/*
 * Checks two comparisons of cells on a grid: whether one figure is another that was only moved,
 * and which cells of an unfinished figure fit nowhere in its model. Neither depends on where the
 * figure lies.
 */
#include <gtest/gtest.h>

#include "game/kit/SameShape.h"

namespace {

TEST(SameShapeTest, OnlyMovingKeepsIt) {
  const std::vector<Placed> house{{1, 0, 7}, {0, 1, 2}, {2, 1, 2}, {1, 1, 5}};
  const struct {
    const char* what;
    std::vector<Placed> now;
    bool isSame;
  } cases[] = {
      {"moved", {{4, 3, 7}, {3, 4, 2}, {5, 4, 2}, {4, 4, 5}}, true},
      {"alike ones changed places", {{2, 1, 2}, {1, 1, 5}, {0, 1, 2}, {1, 0, 7}}, true},
      {"different ones changed places", {{1, 0, 5}, {0, 1, 2}, {2, 1, 2}, {1, 1, 7}}, false},
      {"upside down", {{1, 1, 7}, {0, 0, 2}, {2, 0, 2}, {1, 0, 5}}, false},
      {"turned", {{0, 1, 7}, {1, 0, 2}, {1, 2, 2}, {1, 1, 5}}, false},
      {"one is missing", {{1, 0, 7}, {0, 1, 2}, {1, 1, 5}}, false},
      {"two in one place", {{1, 0, 7}, {0, 1, 2}, {0, 1, 2}, {1, 1, 5}}, false},
  };
  // Asks in both directions, since the answer must not depend on which figure comes first.
  for (const auto& [what, now, isSame] : cases) {
    EXPECT_EQ(IsOnlyMoved(house, now), isSame) << what;
    EXPECT_EQ(IsOnlyMoved(now, house), isSame) << what;
  }
}

TEST(SameShapeTest, StrangersAreThoseThatNoPlaceExplains) {
  // Cells count as explained if one common shift puts them on the hook: {1,0}, {1,1}, {2,2} less
  // {1,0} are all part of it. {2,0} fits no shift that keeps the other three.
  const std::vector<Placed> hook{{0, 0}, {0, 1}, {0, 2}, {1, 2}};
  const std::vector<Placed> none;
  EXPECT_EQ(Strangers({{0, 0}, {0, 1}}, hook), none);
  EXPECT_EQ(Strangers({{1, 0}, {1, 1}, {2, 2}}, hook), none) << "moved by one";
  EXPECT_EQ(Strangers({{0, 0}, {0, 1}, {0, 2}, {2, 0}}, hook), (std::vector<Placed>{{2, 0}}));
  EXPECT_EQ(Strangers({}, hook), none);
}

}  // namespace
