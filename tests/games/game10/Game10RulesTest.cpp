/*
 * Checks the rules of game 10 without a play: how MakeBeach numbers the parasols, and what the
 * report makes of the times of its rounds. The first test builds beaches for every row of the
 * table on the map that the row names, and works out the turns again from the colours in the order
 * of opening. The second fills a model round by round and compares the averages in its report.
 */
#include "game/GameConfig.h"
#include "game/kit/GameMap.h"
#include "games/game10/Game10CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game10 {
namespace {

class Game10RulesTest : public UiTest {};

TEST_F(Game10RulesTest, BlueIsTappedInOrderAndRedBackwards) {
  Random chance(1);
  const GameMap maps(GameConfig::tables("Game10MapSizeConfig", 10));
  for (const JsonData& row : GameConfig::tables("Game10PassConfig", 10)) {
    SCOPED_TRACE(row[0].Text());
    Game10RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    const GameMapModel& map = maps.GetTargetMapData(round.mapConfigId);
    for (int i = 0; i < 100; ++i) {
      const Beach beach = MakeBeach(round, map.mapRow * map.mapColumn, chance);
      const auto cell = [&beach](int opened) {
        return beach.cells[static_cast<size_t>(beach.opening[static_cast<size_t>(opened)])];
      };
      // From run to run, told by the colours alone.
      int runs = 0;
      // A run is a stretch of one colour. Blue ones keep their place and red ones are mirrored
      // within the run: for reds at 2, 3 and 4, start is 2 and end is 5, so the turns are 4, 3 and
      // 2.
      for (int start = 0; start < round.targetCount; ++runs) {
        int end = start;
        while (end < round.targetCount && cell(end).isBlue == cell(start).isBlue) ++end;
        for (int at = start; at < end; ++at)
          ASSERT_EQ(cell(at).turn, cell(at).isBlue ? at : start + end - 1 - at);
        start = end;
      }
      // AlternateNum counts the changes of colour, so there is one run more.
      ASSERT_EQ(runs, round.AlternateNum + 1);
      // With 0 either colour may come first; 1 asks for blue and other values for red.
      if (round.startColor) ASSERT_EQ(cell(0).isBlue, round.startColor == 1);
    }
  }
  // Ten parasols don't fit on nine cells, which has to throw instead of placing fewer.
  Game10RoundConfig tooMany;
  tooMany.targetCount = 10;
  EXPECT_ANY_THROW(MakeBeach(tooMany, 9, chance));
}

TEST_F(Game10RulesTest, ARoundThatTheFirstTapEndsIsNoQuickThinking) {
  Game10CheckPointDataModel model;
  model.gameConfig = std::make_unique<GameConfig>();
  // Thinking time is time less remembering: 6 - 4 = 2 over 4 taps, and 3 - 2 = 1 over 2 taps.
  // Rounds with a single tap add nothing to the sums but still count in the divisor of 4; the one
  // without taps counts in neither. The shortest thinking time is therefore 1, not 0.016 or 0.
  const struct {
    float remembering, time;
    int taps;
  } rounds[] = {{4, 6, 4}, {3, 3.016f, 1}, {5, 5, 1}, {-1, 9, 0}, {2, 3, 2}};
  for (const auto& [remembering, time, taps] : rounds) {
    model.RefreshRoundData(&model.gameConfig->roundConfig);
    model.Record().add_round_anim_time(remembering);
    model.Record().add_round_time(time);
    model.Record().add_round_click_total_count(taps);
  }
  model.RefreshRoundData(&model.gameConfig->roundConfig);  // the time was up before it began
  const wire::Game10DepthData report = model.GenDepthData();
  EXPECT_EQ(report.round_time_size(), 5);
  EXPECT_FLOAT_EQ(report.min_think_time(), 1);
  EXPECT_FLOAT_EQ(report.average_click_time(), 0.25f);       // (2 / 4 + 1 / 2) / 4
  EXPECT_FLOAT_EQ(report.brain_recurrence_efficiency(), 1);  // (4 / 2 + 2 / 1) / 4
}

}  // namespace
}  // namespace game10
