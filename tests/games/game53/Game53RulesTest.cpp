/*
 * Checks the rules of falling things without a scene: how a round's row becomes streams, which
 * rows are refused, how a tail is turned and how near two falls come to each other. Fault is asked
 * first, because streams are made here only from a row that it accepts. Speeds are drawn by
 * chance, so they are compared with a range and the rest with exact values.
 */
#include <gtest/gtest.h>

#include "games/game53/Game53Rules.h"

namespace game53 {
namespace {

TEST(Game53RulesTest, StreamsFollowTheirRow) {
  Game53RoundConfig round;
  round.Meteorite1Speed = {4, 5};
  round.Meteorite2Speed = {0};  // none of these falls
  round.Meteorite3Speed = {6, 6};
  round.Meteorite4Speed = {1, 1.5f};
  round.MeteoriteType = {1, 4, 3, 1};
  round.MeteoriteRefresh = {1, 2, 3, 4};
  round.Meteorite1HP = 2;
  ASSERT_EQ(round.Fault(), "");
  engine::Random chance(1);
  const std::vector<Stream> streams = MakeStreams(round, chance);
  ASSERT_EQ(streams.size(), 4u);
  // The types 1, 4, 3, 1 become rock, capsule, gold, rock. Both rocks start at 0 although they are
  // the first and the last stream, while the refresh times 1 to 4 go to the streams in order.
  const struct {
    Kind kind;
    float first, every, least, most;
    int hits;
  } expected[] = {{Kind::Rock, 0, 1, 4, 5, 2},
                  {Kind::Capsule, 1.5f, 2, 1, 1.5f, 1},
                  {Kind::Gold, 1, 3, 6, 6, 3},
                  {Kind::Rock, 0, 4, 4, 5, 2}};
  for (size_t i = 0; i < 4; ++i) {
    EXPECT_EQ(streams[i].kind, expected[i].kind);
    EXPECT_FLOAT_EQ(streams[i].first, expected[i].first);
    EXPECT_FLOAT_EQ(streams[i].every, expected[i].every);
    EXPECT_GE(streams[i].fall, expected[i].least);
    EXPECT_LE(streams[i].fall, expected[i].most);
    EXPECT_EQ(HitsOf(streams[i].kind, round), expected[i].hits);
  }
  // Type 2 has the speed 0 and so can't be asked for.
  round.MeteoriteType[3] = 2;
  EXPECT_NE(round.Fault(), "");
  round.MeteoriteType[3] = 1;
  round.Meteorite1HP = 0;
  EXPECT_NE(round.Fault(), "");
  // Without type 1 in the row, the 0 hits that were refused above don't matter.
  round.MeteoriteType = {2, 4, 3, 2};
  round.Meteorite2Speed = {2, 3};
  EXPECT_EQ(round.Fault(), "") << "no rock falls";
  // Three refresh times for four types are a fault.
  round.MeteoriteRefresh.pop_back();
  EXPECT_NE(round.Fault(), "");

  // The tail points back to where it comes from.
  EXPECT_FLOAT_EQ(AngleOf({5, 9}, {5, 0}), 0);
  EXPECT_NEAR(AngleOf({0, 10}, {10, 0}), 45, 0.01);
  EXPECT_NEAR(AngleOf({10, 10}, {0, 0}), -45, 0.01);
}

TEST(Game53RulesTest, KnowsHowNearTwoFallsCome) {
  // A way goes from the first point to the second, starts at 10 and takes 10 seconds. In "crossing
  // later" the other starts at 15: at 20 this one is at (0, 0) and the other at (0, 50), hence 50.
  // In "overtaking" both are at height 60 at the time 14.
  const Way way{{0, 100}, {0, 0}, 10, 10};
  const struct {
    const char* what;
    Way other;
    float nearest;
  } cases[] = {{"beside it", {{30, 100}, {30, 0}, 10, 10}, 30},
               {"crossing at the same time", {{-50, 100}, {50, 0}, 10, 10}, 0},
               {"crossing later", {{-50, 100}, {50, 0}, 15, 10}, 50},
               {"overtaking", {{0, 100}, {0, 0}, 12, 5}, 0}};
  // The order of the two ways must not change the distance.
  for (const auto& [what, other, nearest] : cases) {
    EXPECT_NEAR(Nearest(way, other), nearest, 0.01) << what;
    EXPECT_NEAR(Nearest(other, way), nearest, 0.01) << what;
  }
  // It starts at 20, just when the first one has landed, so there is no time that they share and
  // the result is a huge number.
  EXPECT_GT(Nearest(way, {{0, 100}, {0, 0}, 20, 5}), 1e6) << "it falls only afterwards";
}

}  // namespace
}  // namespace game53
