/*
 * Washes whole rounds of the laundry game against the bare rules, then checks how garments are
 * laid out and how a running game shows its marks. A Laundry deals a wave, takes washes until the
 * wave is done, and has to be refreshed before it can be washed again. Garments from earlier waves
 * come back among new ones, so the first test keeps its own set of washed pictures and compares
 * each answer with it.
 */
#include <set>

#include "foundation/JsonData.h"
#include "game/GameConfig.h"
#include "games/game43/Game43Node.h"
#include "tests/games/GameTest.h"

namespace game43 {
namespace {

class Game43RulesTest : public GameTest {};

// Each round of the table, over many seeds.
TEST_F(Game43RulesTest, EveryRoundIsWashedToItsEnd) {
  for (const JsonData& json : GameConfig::tables("Game43PassConfig", 43)) {
    GameRoundConfig round;
    round.DecodeJsonData(43, json, 0);
    const auto& row = static_cast<const Game43RoundConfig&>(*round.row);
    for (unsigned seed = 0; seed < 30; ++seed) {
      SCOPED_TRACE(testing::Message() << "round " << row.RoundId << " seed " << seed);
      engine::Random chance(seed);
      Laundry laundry(row, chance);
      std::set<int> washed;
      // A wave starts at ClickCount + 2 garments and grows by one each time until kMostInSight
      // caps it: with a ClickCount of 2 that is 4, 5, 6 and so on.
      for (size_t inSight = static_cast<size_t>(row.ClickCount) + 2;; ++inSight) {
        ASSERT_EQ(laundry.Wave().size(), std::min<size_t>(inSight, kMostInSight));
        std::set<int> seen;
        for (const Garment& garment : laundry.Wave()) {
          EXPECT_TRUE(seen.insert(garment.picture).second);
          EXPECT_EQ(garment.isWashed, washed.contains(garment.picture));
        }
        for (int i = 0; i < static_cast<int>(inSight) && !laundry.IsWaveDone(); ++i) {
          const int picture = laundry.Wave().at(static_cast<size_t>(i)).picture;
          // The first wash succeeds only for a picture that no wave has had washed yet, which is
          // just what insert reports. Washing the same place again must fail in either case.
          EXPECT_EQ(laundry.Wash(i), washed.insert(picture).second);
          EXPECT_FALSE(laundry.Wash(i));
        }
        ASSERT_TRUE(laundry.IsWaveDone());
        if (laundry.IsAllDone()) break;
        laundry.Refresh(chance);
        EXPECT_FALSE(laundry.IsWaveDone());
      }
      // When the round ends, fewer than ClickCount garments are still unwashed: with a ClickCount
      // of 3, at most two.
      EXPECT_GT(static_cast<int>(washed.size()), kGarments - row.ClickCount);
    }
  }
}

// However many there are, none covers another one's middle or leaves the water.
TEST_F(Game43RulesTest, GarmentsLieSideBySide) {
  const engine::Vec2 room{936, 1032};
  engine::Random chance(1);
  for (int count = 3; count <= kMostInSight; ++count) {
    SCOPED_TRACE(count);
    const Heap heap = Spread(count, room, chance);
    ASSERT_EQ(heap.places.size(), static_cast<size_t>(count));
    for (size_t i = 0; i < heap.places.size(); ++i) {
      // Places are measured from the middle of the room, so with half a garment added they must
      // stay within 468 across and 516 down, give or take 1 for rounding.
      EXPECT_LE(std::abs(heap.places[i].x) + heap.size / 2, room.x / 2 + 1);
      EXPECT_LE(std::abs(heap.places[i].y) + heap.size / 2, room.y / 2 + 1);
      for (size_t k = 0; k < i; ++k)
        EXPECT_GE(Distance(heap.places[i], heap.places[k]), heap.size * 0.9f);
    }
  }
}

// What was washed before the foam came has to be remembered.
TEST_F(Game43RulesTest, MarksStayUntilTheFoamTakesThem) {
  Play(43, 1);
  auto& game = static_cast<Game43Node&>(*Manager().currentGame);
  const auto ticks = [&] {
    return std::ranges::count_if(game.map->All<Game43Item>(),
                                 [](const Game43Item* item) { return item->washed->IsActive(); });
  };
  Tap(game.map->All<Game43Item>().at(1)->Host());
  Pass(2);
  EXPECT_EQ(ticks(), 1);
  EXPECT_TRUE(game.map->All<Game43Item>().at(1)->washed->IsActive());
  Tap(game.map->All<Game43Item>().at(1)->Host());
  Pass(2);
  EXPECT_TRUE(game.map->All<Game43Item>().at(1)->refused->IsActive());
  Tap(game.map->All<Game43Item>().at(0)->Host());
  ASSERT_FALSE(game.IsOpen());
  Open();
  // The rules still know what was washed while no item on the screen shows it any longer.
  EXPECT_GT(std::ranges::count(game.GetLaundry().Wave(), true, &Garment::isWashed), 0);
  EXPECT_EQ(ticks(), 0);
  for (const Game43Item* item : game.map->All<Game43Item>())
    EXPECT_FALSE(item->refused->IsActive());
}

}  // namespace
}  // namespace game43
