/*
 * Checks the maps of game 1 and the pauses between its engines without starting a play. Each map
 * from the table is driven through by Drive, which moves an engine with the game's own Next and
 * GetToConterAfterMoveForward, once for every setting of the discs. After that the discs are set
 * as FindWay says and the engine has to end at the station asked for. The pauses are compared with
 * fixed lists.
 */
#include <map>
#include <set>

#include "game/GameConfig.h"
#include "games/game1/Game1Rules.h"
#include "tests/ui/UiTest.h"

namespace game1 {
namespace {

class Game1RulesTest : public UiTest {};

// Where an engine ends with the discs as they are; below 0 where it is left standing.
int Drive(const Game1Map& map) {
  int cell = map.Search(ITEMTYPE::STARTPOINT).at(0);
  FORWARD direction = map[cell].forward;
  // The limit ends a drive that goes round in a circle; it then counts as left standing.
  for (int i = 0; i < 49 && cell >= 0 && direction != FORWARD::NONE; ++i) {
    cell = Game1Map::Next(cell, direction);
    // A station takes engines in from above only. Off the map the cell is below 0 already, so
    // either result means failure.
    if (cell < 0 || map[cell].Type == ITEMTYPE::TARGET)
      return direction == FORWARD::DOWN ? cell : -1;
    if (map[cell].Type != ITEMTYPE::TRACK && map[cell].Type != ITEMTYPE::SWITCH) return -1;
    direction = GetToConterAfterMoveForward(direction, map[cell].forward);
  }
  return -1;
}

TEST_F(Game1RulesTest, EveryStationIsReachedAndNoEngineIsLeftStanding) {
  std::map<size_t, int> maps;
  for (const JsonData& row : GameConfig::tables("Game1MapDataConfig", 1)) {
    SCOPED_TRACE(row["MapID"].Text());
    Game1Map map(row);
    const std::vector<int> discs = map.Search(ITEMTYPE::SWITCH);
    const std::vector<int> houses = map.Search(ITEMTYPE::TARGET);
    ++maps[houses.size()];
    std::set<int> reached, colours;
    // With n discs there are 2^n settings. Disc 0 turns each time, disc 1 every second time and so
    // on; at 0 all of them turn. Two discs thus turn as both, first, both, first, which passes
    // through all four settings and ends where it began.
    for (size_t setting = 0; setting < size_t{1} << discs.size(); ++setting) {
      // Counts through all settings as a clock does.
      for (size_t i = 0; i < discs.size() && (i == 0 || setting % (size_t{1} << i) == 0); ++i)
        map.Turn(discs[i]);
      const int house = Drive(map);
      ASSERT_GE(house, 0);
      reached.insert(house);
    }
    EXPECT_EQ(reached.size(), houses.size());
    for (const int house : houses) colours.insert(map[house].Color());
    EXPECT_EQ(colours.size(), houses.size());
    // Right and down are enough, as each pair of neighbours is met from one of its two cells.
    for (const int disc : discs)
      for (const FORWARD side : {FORWARD::RIGHT, FORWARD::DOWN}) {
        const int next = Game1Map::Next(disc, side);
        EXPECT_FALSE(next >= 0 && map[next].Type == ITEMTYPE::SWITCH) << "discs touch";
      }
    // Whoever turns what the way asks for gets there.
    const int start = map.Search(ITEMTYPE::STARTPOINT).at(0);
    // The discs stay as the way before left them, so each step is set anew. Two turns at most are
    // tried; a track that a disc can't show makes the drive fail.
    for (const int house : houses) {
      const auto way = map.FindWay({start, map[start].forward, house});
      for (const Game1Step& step : way)
        for (int i = 0; i < 2 && map[step.cell].forward != step.track; ++i) map.Turn(step.cell);
      EXPECT_EQ(Drive(map), house);
    }
  }
  // Three maps for each number of stations from 2 to 6.
  for (size_t stations = 2; stations <= 6; ++stations) EXPECT_EQ(maps[stations], 3) << stations;
  JsonData empty = JsonData::NewObject();
  for (const char* layer : {"StartMap", "TrackMap", "SwitchMap", "TargetMap", "EnvMap"})
    empty.Set(layer, JsonData::NewArray());
  EXPECT_ANY_THROW((Game1Map(empty))) << "no engine would have anywhere to go";
}

// Both ranges have equal ends, so nothing is left to chance. A group opens with 2 + 1 = 3 seconds
// and goes on with 1. Of 5 engines in 2 groups the odd one joins the last group, and fewer engines
// than groups give no pauses at all.
TEST_F(Game1RulesTest, GroupsOfEnginesFollowEachOtherAfterTheirPauses) {
  Random chance(1);
  Game1RoundConfig row;
  row.GenGroupTime = {2, 2};
  row.GenObjTime = {1, 1};
  const struct {
    int engines, groups;
    std::vector<float> gaps;
  } cases[] = {{6, 3, {3, 1, 3, 1, 3, 1}}, {5, 2, {3, 1, 3, 1, 1}}, {2, 3, {}}};
  for (const auto& [engines, groups, gaps] : cases) {
    row.GenCnt = engines;
    row.GenGroupCnt = groups;
    EXPECT_EQ(row.GenActorGroup(chance), gaps) << engines << " in " << groups;
  }
}

}  // namespace
}  // namespace game1
