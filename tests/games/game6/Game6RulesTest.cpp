/*
 * Checks the ball's table and the report of its rounds. For each row of the pass table, many
 * random tables are made, and the ball's way is walked cell by cell and compared with the target
 * and the number of turns that were promised. The report test needs no table: it fills the record
 * round by round and compares the sums.
 */
#include "game/GameConfig.h"
#include "games/game6/Game6CheckPointDataModel.h"
#include "tests/ui/UiTest.h"

namespace game6 {
namespace {

class Game6RulesTest : public UiTest {};

// Follows the ball by its own eyes: over the cells, not by what the table says of its way.
TEST_F(Game6RulesTest, TheBallTurnsAsOftenAsTheRowSaysAndDropsIntoTheTarget) {
  Random chance(1);
  for (const JsonData& json : GameConfig::tables("Game6PassConfig", 6)) {
    SCOPED_TRACE(json[0].Text());
    Game6RoundConfig row;
    Columns columns(json);
    row.Read(columns);
    ASSERT_GT(row.EjectionTimes, 0);
    // Chance makes each table, so a single one would prove little for its row.
    for (int i = 0; i < 1000; ++i) {
      const Game6Pass table(row, chance);
      // Cells are numbered row by row, with a ring of one cell around the field. The ball starts
      // on that ring and moves inwards: from column 0 to the right, from column Col + 1 to the
      // left.
      int x = table.ShootPoint % table.Columns(), y = table.ShootPoint / table.Columns();
      int dx = x == 0 ? 1 : x == row.Col + 1 ? -1 : 0, dy = y == 0 ? 1 : y == row.Row + 1 ? -1 : 0;
      int turns = 0, cushions = 0;
      do {
        x += dx;
        y += dy;
        const Game6Cell& cell = table[y * table.Columns() + x];
        // In this kind of loop, continue still goes to the condition below, so the walk ends on
        // the ring either way.
        if (cell.Type != CTRLTYPE::EJECTION) continue;
        ++turns;
        // A ball with the direction (1, 0) goes on with (0, 1), or with (0, -1) at a LEFTUP
        // cushion.
        std::swap(dx, dy);
        if (cell.EjectionType == EJECTIONTYPE::LEFTUP) dx = -dx, dy = -dy;
      } while (x > 0 && y > 0 && x <= row.Col && y <= row.Row);
      for (const Game6Cell& cell : table.Cells()) cushions += cell.Type == CTRLTYPE::EJECTION;
      ASSERT_EQ(y * table.Columns() + x, table.TargetGrid);
      ASSERT_EQ(turns, row.EjectionTimes);
      ASSERT_GT(cushions, row.JammingEjection);
      // Without its corners the ring of a 4 by 4 field has 16 cells; two fewer are expected here,
      // so 14.
      ASSERT_EQ(table.RingAfter(table.TargetGrid).size(), 2u * (row.Col + row.Row) - 2);
    }
  }
  // One cell can't turn the ball three times, so the making has to give up with an exception
  // instead of searching on.
  Game6RoundConfig narrow;
  narrow.Row = narrow.Col = 1;
  narrow.EjectionTimes = 3;
  EXPECT_ANY_THROW(Game6Pass(narrow, chance));
}

TEST_F(Game6RulesTest, TheReportAddsUpTheRightRounds) {
  Game6CheckPointDataModel model;
  model.gameConfig = std::make_unique<GameConfig>();
  model.playTime = 20;
  for (const int turns : {3, 0, 4, 2}) {  // the second answer was wrong
    // Begins a new round; the one that was answered wrongly leaves its record as it is and adds
    // nothing.
    model.RefreshRoundData(&model.gameConfig->roundConfig);
    if (!turns) continue;
    model.Record().set_right_round_total_item_count(turns);
    model.Record().set_max_collision_count(turns);
    model.Record().set_right_round_total_thinking_time(4.5f);
  }
  const wire::Game6DepthData report = model.GenDepthData();
  // The turns 3 + 4 + 2 are added up and the largest is kept. The time is three times 4.5, and
  // 0.45 is 9 out of the playTime of 20.
  EXPECT_EQ(report.right_round_total_item_count(), 9);
  EXPECT_EQ(report.max_collision_count(), 4);
  EXPECT_FLOAT_EQ(report.right_round_total_thinking_time(), 13.5f);
  EXPECT_FLOAT_EQ(report.history_right_rate(), 0.45f);
  EXPECT_TRUE(report.IsInitialized());
}

}  // namespace
}  // namespace game6
