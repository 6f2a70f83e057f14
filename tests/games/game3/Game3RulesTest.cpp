/*
 * Checks the rules of the lockers, the waiting time between trades and the final report without a
 * game on screen. Each configured round is filled once and then traded a hundred times, and the
 * state after each trade is compared with a copy taken before it. The other two tests feed small
 * hand-made rounds and records to the same models.
 */
#include <set>

#include "game/GameConfig.h"
#include "games/game3/Game3CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game3 {
namespace {

class Game3RulesTest : public UiTest {};

TEST_F(Game3RulesTest, AfterManyTradesEachThingHasOneTwinAndNoLockerIsEmpty) {
  Random chance(1);
  for (const JsonData& row : GameConfig::tables("Game3PassConfig", 3)) {
    Game3RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    SCOPED_TRACE(round.passId);
    EXPECT_EQ(round.Fault(), "");
    Lockers lockers = FillLockers(round, chance);
    ASSERT_EQ(static_cast<int>(lockers.items.size()), round.elementCount);
    bool isRecoloured = false;
    for (int trade = 0; trade < 100; ++trade) {
      const Lockers before = lockers;
      const std::vector<int> moved = lockers.Exchange(round.colorProbability, chance);
      ASSERT_FALSE(moved.empty());
      for (const int item : moved) ASSERT_NE(lockers.IsLeft(item), before.IsLeft(item));
      isRecoloured |= !(lockers.items == before.items);
      // The union and the sum of both sizes must each equal the number of things. Together they
      // prove that each thing lies in exactly one locker: one in both would raise the sum, a lost
      // one would shrink the union.
      std::set<int> places(lockers.left.begin(), lockers.left.end());
      places.insert(lockers.right.begin(), lockers.right.end());
      ASSERT_EQ(places.size(), lockers.items.size());
      ASSERT_EQ(lockers.left.size() + lockers.right.size(), lockers.items.size());
      for (const auto& locker : {lockers.left, lockers.right})
        ASSERT_TRUE(!locker.empty() && locker.size() <= 6);
      std::set<std::pair<int, int>> looks;
      for (const Game3ItemModel& item : lockers.items) looks.insert({item.sprite, item.color});
      ASSERT_EQ(looks.size(), lockers.items.size());
    }
    EXPECT_EQ(isRecoloured, round.colorProbability > 0);
  }
}

TEST_F(Game3RulesTest, TradesComeSoonerDownToTheShortestWait) {
  const struct {
    int first, floor, reduction;
    // A period shrinks while it is above the second number. From 10 with floor 6 and reduction 3
    // it goes to 7, then to 4, and stays there since 4 is no longer above 6; 5 is below 8 from the
    // start.
    std::vector<int> periods;
  } cases[] = {{10, 6, 3, {10, 7, 4, 4}}, {5, 8, 2, {5, 5, 5, 5}}};
  for (const auto& [first, floor, reduction, periods] : cases) {
    Game3RoundConfig round;
    round.exchangeTimeRange = {first, floor};
    round.exchangeReductionTime = reduction;
    int period = first;
    for (const int expected : periods) {
      EXPECT_EQ(period, expected);
      period = round.PeriodAfter(period);
    }
  }
}

TEST_F(Game3RulesTest, TheReportHasTheAnswersOfAllRounds) {
  Game3CheckPointDataModel play;
  play.gameConfig = std::make_unique<GameConfig>();
  play.playTime = 20;
  for (const int rights : {15, 9}) {
    // Has to come before the counts are set, as it opens the record they go into. Summed up, 24
    // right and 6 wrong make 30, a rate of 0.8, and 24 in 20 seconds make 1.2.
    play.RefreshRoundData(&play.gameConfig->roundConfig);
    play.Record().set_right_count(rights);
    play.Record().set_wrong_count(3);
  }
  const wire::Game3DepthData report = play.GenDepthData();
  EXPECT_EQ(report.total_count(), 30);
  EXPECT_FLOAT_EQ(report.right_rate(), 0.8f);
  EXPECT_FLOAT_EQ(report.history_right_efficiency(), 1.2f);
}

}  // namespace
}  // namespace game3
