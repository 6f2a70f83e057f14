/*
 * Makes stalls for both discount types, three ranges of discounts and each card count from 3 to
 * kCells, and checks their cards one by one. Sold-out cards and labels depend on chance, so they
 * are counted over all boards and judged at the end.
 */
#include <gtest/gtest.h>

#include <set>

#include "games/game13/Game13Rules.h"

namespace game13 {
namespace {

// Whoever reads the cards as people do, price less label, gets whole numbers that all differ.
TEST(Game13RulesTest, EveryCardComesOutEven) {
  engine::Random chance(1);
  int labels = 0, soldOut = 0, boards = 0;
  for (int type = 0; type < 2; ++type)
    for (const std::vector<float>& limits : {std::vector{0.f, 0.9f}, {0.2f, 0.4f}, {0.5f, 0.5f}})
      for (int count = 3; count <= kCells; ++count) {
        Game13RoundConfig round;
        round.numberMin = 3;
        round.numberMax = 14;
        round.entityCount = count;
        round.markRatio = 0.5f;
        round.discountProbability = 0.8f;
        round.discountType = type;
        round.discountLimit = limits;
        ASSERT_EQ(round.Fault(), "");
        for (int i = 0; i < 200; ++i, ++boards) {
          std::set<int> prices;
          int cards = 0;
          for (const Game13ItemModel& item : MakeStall(round, chance)) {
            // A num of 0 is an empty cell. Sold-out cards count as cards but have no price to
            // check.
            cards += item.num != 0;
            soldOut += item.num == Game13ItemModel::kSoldOut;
            if (!item.IsForSale()) continue;
            labels += item.discount > 0;
            // Multiplied out instead of divided, so a price that leaves a remainder fails. A price
            // of 20 with a label of 40 gives 20 * 60 = 100 * 12.
            ASSERT_EQ(item.price * (100 - item.discount), 100 * item.num);
            ASSERT_TRUE(item.num >= 3 && item.num <= 14) << item.num;
            ASSERT_TRUE(prices.insert(item.num).second) << item.num << " stands there twice";
          }
          ASSERT_EQ(cards, count);
        }
      }
  // With a markRatio of 0.5 about every second board has a sold-out card.
  EXPECT_NEAR(soldOut, boards / 2, boards / 20);
  EXPECT_GT(labels, boards);
}

}  // namespace
}  // namespace game13
