/*
 * Checks which ids a round may name and which of them are drawn. One round is first matched
 * against a list of entities, then drawn from with a seeded generator at three ratios.
 */
#include <gtest/gtest.h>

#include <set>

#include "games/game11/Game11Rules.h"

namespace game11 {
namespace {

TEST(Game11RulesTest, RoundsNameThingsThatFit) {
  Game11RoundConfig round;
  round.maxElementCount = 3;
  round.elementStayTime = 2;
  round.rightElementId = {1, 2};
  round.interfereId = {6};
  ASSERT_EQ(round.Fault(), "");
  std::vector<Entity> entities(3);
  for (size_t i = 0; i < 3; ++i) entities[i].id = std::vector{1, 2, 6}[i];
  entities[0].score = entities[1].score = 20;
  EXPECT_EQ(FaultWith(round, entities), "");
  entities[2].score = 5;
  EXPECT_NE(FaultWith(round, entities), "") << "a prize that pays";
  entities.pop_back();
  EXPECT_NE(FaultWith(round, entities), "") << "a thing that isn't there";

  engine::Random chance(1);
  // A ratio of 0 must never draw the interfering 6 and a ratio of 1 nothing else. At 0.5 all three
  // ids have to turn up within 200 draws.
  for (const auto& [ratio, kinds] : std::initializer_list<std::pair<float, std::set<int>>>{
           {0.f, {1, 2}}, {0.5f, {1, 2, 6}}, {1.f, {6}}}) {
    round.interfereRatio = ratio;
    std::set<int> drawn;
    for (int i = 0; i < 200; ++i) drawn.insert(DrawEntity(round, chance));
    EXPECT_EQ(drawn, kinds) << ratio;
  }
}

}  // namespace
}  // namespace game11
