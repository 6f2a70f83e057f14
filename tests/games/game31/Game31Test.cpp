/*
 * Tests the number lock and the report on their own, with no round being played. A lock is dealt
 * from a round's settings and then takes digits one at a time, and the report is made from the
 * records that the model gathers round by round. The wrong count comes from the shared player,
 * which has to be cleared at the end.
 */
#include "game/SingleGamePlayer.h"
#include "games/game31/Game31CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game31 {
namespace {

using Game31Test = UiTest;

TEST_F(Game31Test, ANumberIsTypedDigitByDigit) {
  engine::Random chance(3);
  Game31RoundConfig round;
  round.NumLength = 4;
  int covered = 0, zeros = 0;
  for (int i = 0; i < 400; ++i) {
    round.OcclusionProbability = i < 200 ? 0.f : 1.f;
    const Game31Lock lock(round, chance);
    ASSERT_EQ(lock.target.size(), 4U);
    EXPECT_EQ(lock.isCovered, i >= 200);
    zeros += lock.target[0] == '0';
    round.OcclusionProbability = 0.5f;
    covered += Game31Lock(round, chance).isCovered;
  }
  // Half of 400 locks should be covered; 50 either way is far more than chance brings.
  EXPECT_NEAR(covered, 200, 50);
  EXPECT_GT(zeros, 0);  // also in front

  Game31Lock lock;
  // Going back on an empty lock does nothing. 048 has left the way to 0472, one step back gives
  // 04, then 7 and 2 fill the lock and the 5 is not taken.
  lock.target = "0472";
  lock.Back();
  for (const char digit : {'0', '4', '8'}) lock.Type(digit);
  EXPECT_FALSE(lock.IsOnTheWay());
  lock.Back();
  for (const char digit : {'7', '2', '5'}) lock.Type(digit);
  EXPECT_TRUE(lock.IsFull());
  EXPECT_TRUE(lock.IsRight()) << lock.typed;
}

TEST_F(Game31Test, TheReportCoversAllRounds) {
  Game31CheckPointDataModel model;
  const wire::Game31DepthData none = model.GenDepthData();
  // Without rounds a division by zero could give NaN, which equals nothing, so this check would
  // fail.
  EXPECT_EQ(none.modify_rate() + none.memory_effectiveness(), 0);
  GameRoundConfig round;
  for (const auto& [digits, rights, changes] : {std::tuple{4, 2, 3}, std::tuple{5, 4, 0}}) {
    model.RefreshRoundData(&round);
    model.Record().set_number_count(digits);
    model.Record().set_right_count(rights);
    model.Record().set_modify_count(changes);
  }
  SingleGamePlayerManager::GetSelfPlayer().currentWrongCount = 1;
  model.playTime = 60;
  const wire::Game31DepthData all = model.GenDepthData();
  // The digits 4 and 5 average 4.5, cut to 4. The rate agrees with 3 changes over 6 right and 1
  // wrong, 3/7 rounded to two places.
  EXPECT_EQ(all.number_count(), 4);
  EXPECT_FLOAT_EQ(all.modify_rate(), 0.43f);
  EXPECT_FLOAT_EQ(all.memory_effectiveness(), 0.4f);
  EXPECT_FLOAT_EQ(all.history_speed_read_effectiveness(), 0.1f);
  SingleGamePlayerManager::ClearAllGamePlayer();
}

}  // namespace
}  // namespace game31
