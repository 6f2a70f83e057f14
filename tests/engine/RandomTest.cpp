/*
 * Checks that Range leaves out its upper bound even when a single value lies below it.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/Random.h"

namespace engine {
namespace {

TEST(Random, RangesNeverReachTheirEnd) {
  Random random(1);
  for (int i = 0; i < 100; ++i) {
    EXPECT_EQ(random.Range(1.f, std::nextafter(1.f, 2.f)), 1);
    EXPECT_EQ(random.Range(3, 4), 3);
  }
}

}  // namespace
}  // namespace engine
