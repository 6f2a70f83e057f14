/*
 * Plays courses over a sea of cells as a finger would draw them: Press on the first cell, Enter
 * for the next ones, Release at the end. Seas picked from the game's tables must allow both a free
 * course and one over rocks, a 3 by 3 board pins down single moves, and the last test checks the
 * sums in the report.
 */
#include <algorithm>

#include "game/GameConfig.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameMap.h"
#include "games/game7/Game7CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game7 {
namespace {

class Game7RulesTest : public UiTest {};
using Step = Game7Course::Step;

Step Draw(Game7Course& course, const std::vector<int>& cells) {
  EXPECT_TRUE(course.Press(cells.front()));
  Step step = Step::None;
  for (size_t i = 1; i < cells.size(); ++i) step = course.Enter(cells[i]);
  return step;
}

TEST_F(Game7RulesTest, EverySeaHasAFreeCourseAndAWreck) {
  const GameMap maps(GameConfig::tables("Game7MapSizeConfig", 7));
  const JsonData seas = GameConfig::tables("Game7MapDataConfig", 7);
  Random chance(1);
  for (const JsonData& row : GameConfig::tables("Game7PassConfig", 7)) {
    SCOPED_TRACE(row[0].Text());
    Game7RoundConfig round;
    Columns columns(row);
    round.Read(columns);
    const GameMapModel& map = maps.GetTargetMapData(round.mapConfigId);
    const auto size = static_cast<size_t>(map.mapRow * map.mapColumn);
    for (int i = 0; i < 40; ++i) {
      const Sea sea = PickSea(seas, round, size, chance);
      ASSERT_EQ(std::count(sea.begin(), sea.end(), Cell::Rock), round.bombNum);
      const auto rocks = [&](const std::vector<int>& course) {
        return std::count_if(course.begin(), course.end(), [&](int cell) {
          return sea[static_cast<size_t>(cell)] == Cell::Rock;
        });
      };
      const std::vector<int> free = FindCourse(sea, map.mapColumn);
      const std::vector<int> wreck = FindWreck(sea, map.mapColumn);
      ASSERT_FALSE(free.empty() || wreck.empty());
      EXPECT_EQ(rocks(free), 0);
      EXPECT_GT(rocks(wreck), 0);
      for (const auto& cells : {free, wreck}) {
        Game7Course course(sea, map.mapColumn);
        EXPECT_EQ(Draw(course, cells), Step::Completed);
        // Lifting the finger leaves a completed course as it is, while the next test shows that an
        // unfinished one is emptied.
        course.Release();
        EXPECT_EQ(course.Cells(), cells);
      }
    }
    round.bombNum = 16;
    EXPECT_ANY_THROW(PickSea(seas, round, size, chance));
  }
}

TEST_F(Game7RulesTest, ACourseFollowsTheFinger) {
  Sea sea(9, Cell::Water);
  sea[0] = sea[8] = Cell::Island;
  // Cells count row by row, so 0 and 8 are opposite corners. A course can begin on an island but
  // not on water, and Enter does nothing until a Press has succeeded.
  Game7Course course(sea, 3);
  EXPECT_FALSE(course.Press(1));
  EXPECT_EQ(course.Enter(2), Step::None);
  ASSERT_TRUE(course.Press(0));
  const struct {
    int cell;
    Step step;
    std::vector<int> cells;
  } moves[] = {
      {4, Step::None, {0}},  // across a corner
      {1, Step::Changed, {0, 1}},    {2, Step::Changed, {0, 1, 2}},
      {3, Step::None, {0, 1, 2}},  // next to it in the order, not on the board
      {1, Step::Changed, {0, 1}},    {4, Step::Changed, {0, 1, 4}},
      {0, Step::Changed, {0}},       {3, Step::Changed, {0, 3}},
      {4, Step::Changed, {0, 3, 4}}, {8, Step::Dropped, {}},
      {5, Step::None, {}},
  };
  // The moves build on each other. Entering a cell the course already holds cuts it back to there,
  // even across a corner: {0, 1, 4} and then 0 leaves {0}. Island 8 is across a corner from 4,
  // too, but entering it drops the whole course.
  for (const auto& [cell, step, cells] : moves) {
    SCOPED_TRACE(cell);
    EXPECT_EQ(course.Enter(cell), step);
    EXPECT_EQ(course.Cells(), cells);
  }
  ASSERT_TRUE(course.Press(8));
  course.Enter(7);
  course.Release();
  EXPECT_TRUE(course.Cells().empty());
}

TEST_F(Game7RulesTest, TheReportAddsUpTheRounds) {
  Game7CheckPointDataModel model;
  model.gameConfig = std::make_unique<GameConfig>();
  model.gameConfig->commonConfig.allRoundNum = 3;
  for (const auto& [rocks, turns] : {std::pair{3, 1}, {4, 2}, {4, 2}}) {
    model.RefreshRoundData(&model.gameConfig->roundConfig);
    model.Record().set_bomb_count(rocks);
    model.Record().set_rotate_count(turns);
  }
  // Two of three rounds are 0.667, reported as 0.67. The player belongs to the manager, not to the
  // model, so it is cleared at the end lest its count reach another test.
  SingleGamePlayerManager::GetSelfPlayer().rightRoundCount = 2;
  const wire::Game7DepthData report = model.GenDepthData();
  EXPECT_EQ(report.bomb_count(), 11);
  EXPECT_EQ(report.rotate_count(), 5);
  EXPECT_FLOAT_EQ(report.history_round_pass_rate(), 0.67f);
  EXPECT_TRUE(report.IsInitialized());
  SingleGamePlayerManager::ClearAllGamePlayer();
}

}  // namespace
}  // namespace game7
