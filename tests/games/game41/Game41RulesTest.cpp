/*
 * Checks the boards of turning blocks, first those of the config tables and then a small one made
 * by hand. A map is built from the items, a config row and a source of chance; Next names the
 * block to tap, and Tap turns it together with its partners. Maps are copied before they are
 * played, so that each check starts from the same mixed board.
 */
#include "games/game41/Game41Rules.h"
#include "tests/games/Puzzle.h"

namespace game41 {
namespace {

using Game41RulesTest = PuzzleTest;
using Items = std::vector<Game41ItemModel>;

Items ItemsOf(const JsonData& way) {
  Items items;
  for (const JsonData& row : way["items"]) {
    Game41ItemModel& item = items.emplace_back();
    item.ItemType = static_cast<Game41ItemType>(row.TryGetInt("ItemType"));
    item.OriginalRotate = row.TryGetInt("OriginalRotate");
    item.IsStart = row.TryGetBool("IsStart");
    item.IsEnd = row.TryGetBool("IsEnd");
  }
  return items;
}

TEST_F(Game41RulesTest, EveryBoardCanBeTurnedBack) {
  const JsonData ways = GameConfig::tables("Game41MapDataConfig", 41);
  ForEachRound<Game41RoundConfig>(41, 40, [&](const auto& row, const GameMap&, auto& chance) {
    // Rounds are numbered from 1, the ways from 0.
    const Items items = ItemsOf(ways[row.RoundId - 1]);
    // Any count other than 9 is taken for a side of 4, and the check below fails unless it is
    // really 16.
    const int cells = static_cast<int>(items.size()), side = cells == 9 ? 3 : 4;
    ASSERT_EQ(cells, side * side);
    const Game41Map map(side, items, row, chance);
    // What the tutorial shows: a block and its partners, two taps from the end.
    Game41Map lesson = map;
    lesson.LeaveOneGroup();
    EXPECT_FALSE(lesson.IsSolved());
    const int leader = lesson.Next();
    lesson.Tap(leader);
    EXPECT_FALSE(lesson.IsSolved());
    // The same block is named again, so the lesson can point at one place for both taps.
    EXPECT_EQ(lesson.Next(), leader);
    lesson.Tap(leader);
    EXPECT_TRUE(lesson.IsSolved());
    // Left alone it is as short as it says.
    Game41Map direct = map;
    // The count is taken from the untouched map before the first tap, so it is the length promised
    // at the start that must suffice.
    for (int left = map.TapsLeft(); left > 0; --left) direct.Tap(direct.Next());
    EXPECT_TRUE(direct.IsSolved());
    ExpectItCanBeSolved(
        map, [&](Game41Map& board) { board.Tap(chance.Range(0, cells)); },
        [](Game41Map& board) {
          // A negative number means that nothing is left to tap; false then tells the caller so.
          const int next = board.Next();
          if (next >= 0) board.Tap(next);
          return next >= 0;
        });
  });
}

TEST_F(Game41RulesTest, TheMarbleFollowsTheGrooves) {
  // Down the left side, and up again on the right.
  Items items(4);
  // Cells 0 and 1 are the upper row, with the start on the left and the end on the right; 2 and 3
  // below are the bends that join them.
  items[0].OriginalRotate = items[1].OriginalRotate = 1;
  items[0].IsStart = items[1].IsEnd = true;
  items[2].ItemType = items[3].ItemType = Game41ItemType::Turn;
  items[3].OriginalRotate = 3;
  engine::Random chance(1);
  Game41RoundConfig row;
  row.InfluenceOne = 4;
  row.MinRoatationCount = row.MaxRoatationCount = 5;
  const Game41Map map(2, items, row, chance);
  const std::vector<engine::Vec2>& way = map.Way();
  EXPECT_EQ(way.front(), (engine::Vec2{0, 0}));
  EXPECT_EQ(way.back(), (engine::Vec2{1, 0}));
  for (size_t i = 1; i < way.size(); ++i)
    EXPECT_LT(engine::Distance(way[i - 1], way[i]), 0.51f) << "it jumps at " << i;
  // The height grows downwards, with the upper row at 0. A marble that crossed straight to the end
  // would still be there halfway.
  EXPECT_GT(way[way.size() / 2].y, 0.7f) << "through the lower row";

  items[3].OriginalRotate = 0;
  EXPECT_THROW(Game41Map(2, items, row, chance), std::runtime_error) << "a gap";
  // Closes the gap again, so that the number of turns is the only thing left to object to.
  items[3].OriginalRotate = 3;
  row.MinRoatationCount = 2;
  EXPECT_THROW(Game41Map(2, items, row, chance), std::runtime_error) << "too few turns";
}

}  // namespace
}  // namespace game41
