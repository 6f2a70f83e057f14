/*
 * Checks that each configured round fits the map it names, and that the report sums up several
 * rounds correctly. The first test makes a pond from the rows and columns of the map and counts
 * its targets. The second fills a model round by round, without a game being played, and reads the
 * report at the end.
 */
#include "game/GameConfig.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameMap.h"
#include "games/game5/Game5CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game5 {
namespace {

class Game5RulesTest : public UiTest {};

TEST_F(Game5RulesTest, EveryRoundFitsItsPond) {
  const GameMap maps(GameConfig::tables("Game5MapSizeConfig", 5));
  Random chance(1);
  for (const JsonData& row : GameConfig::tables("Game5PassConfig", 5)) {
    SCOPED_TRACE(row[0].Text());
    Game5RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    const GameMapModel& map = maps.GetTargetMapData(round.mapConfigId);
    const auto pond = MakePond(map.mapRow * map.mapColumn, round.targetCount, chance);
    EXPECT_EQ(
        std::count_if(pond.begin(), pond.end(), [](const auto& leaf) { return leaf.isTarget; }),
        round.targetCount);
    // A quarter turn must bring every leaf onto the place of another one.
    const bool isQuarter = round.flipCount && round.flipMode[0] >= BoardFlip::ClockwiseRotate;
    // A pond of 3 rows and 4 columns would have 4 rows and 3 columns after the turn.
    if (isQuarter) EXPECT_EQ(map.mapRow, map.mapColumn);
  }
  // Ten blossoms can't lie on nine leaves.
  EXPECT_ANY_THROW(MakePond(9, 10, chance));
}

TEST_F(Game5RulesTest, TheReportTellsTheMostBlossomsOfARoundThatWasWon) {
  // A round is won when all its blossoms are found, even with mistakes, and -1 means that none
  // was. In the first case 12 found and 3 mistakes give 12 / 15 = 0.8, and 12 in 45 seconds give
  // 0.27 after rounding. The last case has no taps at all, so its rate must be 0.
  const struct {
    std::vector<std::array<int, 3>> rounds;  // blossoms, found, mistakes
    int most;
    float rightRate, efficiency;
  } cases[] = {
      {{{3, 3, 0}, {5, 5, 2}, {4, 4, 1}}, 5, 0.8f, 0.27f},
      {{{3, 1, 3}, {6, 5, 3}}, -1, 0.5f, 0.13f},
      {{{4, 4, 0}, {7, 2, 0}}, 4, 1, 0.13f},
      {{{3, 0, 0}}, -1, 0, 0},
  };
  for (const auto& [rounds, most, rightRate, efficiency] : cases) {
    Game5CheckPointDataModel model;
    model.gameConfig = std::make_unique<GameConfig>();
    model.playTime = 45;
    for (const auto& [blossoms, found, mistakes] : rounds) {
      // This has to come first in each round, as the values set below belong to the round it
      // begins.
      model.RefreshRoundData(&model.gameConfig->roundConfig);
      model.Record().set_max_item_count(blossoms);
      model.Record().set_total_right_count(found);
      model.Record().set_total_wrong_count(mistakes);
    }
    const wire::Game5DepthData report = model.GenDepthData();
    EXPECT_EQ(report.max_item_count(), most);
    EXPECT_FLOAT_EQ(report.right_rate(), rightRate);
    EXPECT_FLOAT_EQ(report.efficiency(), efficiency);
    EXPECT_TRUE(report.IsInitialized());
  }
}

}  // namespace
}  // namespace game5
