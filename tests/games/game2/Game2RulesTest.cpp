#include <gtest/gtest.h>

#include <map>

#include "games/game2/Game2Rules.h"

namespace game2 {
namespace {

using Kind = std::tuple<int, int, Game2ItemRotateType>;

// Every mix of numbers: a row that is accepted always leaves one icon alone, one that is refused
// for its numbers doesn't always. Where all look alike the turn alone decides.
TEST(Game2RulesTest, OneIconIsAloneOnEveryScreen) {
  engine::Random chance(1);
  int accepted = 0;
  for (int mix = 0; mix < 2 * 12 * 12 * 12; ++mix) {
    const int turning = mix / 2;
    const bool areAlike = mix % 2;
    Game2RoundConfig round;
    round.clockwiseCount = turning % 12;
    round.anticlockwise = turning / 12 % 12;
    round.elementCount = round.clockwiseCount + round.anticlockwise + turning / 144;
    round.elementGroupIndex = {0, 2};
    round.colorGroupIndex = {1};
    round.spriteCount = 3;
    round.colorCount = 2;
    round.elementTypeCount = areAlike ? 1 : 5;
    if (round.elementCount < 3 || round.elementCount > 30) continue;
    const bool isAccepted = round.Fault().empty();
    accepted += isAccepted;
    if (areAlike && !isAccepted) continue;
    bool isAlwaysOne = true;
    for (int i = 0; i < 40; ++i) {
      const auto icons = MakeScreen(round, chance);
      std::map<Kind, int> counts;
      for (const auto& icon : icons) ++counts[{icon.sprite, icon.color, icon.rotateType}];
      int alone = 0;
      for (const auto& icon : icons) {
        ASSERT_EQ(icon.num, (counts[{icon.sprite, icon.color, icon.rotateType}]));
        alone += icon.num == 1;
      }
      isAlwaysOne &= alone == 1;
      ASSERT_EQ(static_cast<int>(icons.size()), round.elementCount);
    }
    EXPECT_EQ(isAccepted, isAlwaysOne) << round.clockwiseCount << " clockwise, "
                                       << round.anticlockwise << " back, " << round.StillCount();
  }
  EXPECT_GT(accepted, 500);
}

}  // namespace
}  // namespace game2
