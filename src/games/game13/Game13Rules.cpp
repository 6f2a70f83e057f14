/*
 * Reads and checks the rows that set up a stall, and draws stalls from them. Each card for sale
 * takes its price out of a pool of all prices in the range, and a discount is kept only if the
 * card can then say a whole number. The draws rely on the bounds that the check of a row sets.
 */
#include "games/game13/Game13Rules.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "game/kit/Draws.h"

namespace game13 {

using engine::Random;

EXPOSE(Game13RoundConfig, passID, numberMin, numberMax, entityCount, markRatio, discountProbability,
       discountType, discountLimit)

namespace {

// In percent; a step of five may lie just above the limit.
int GetDiscount(const Game13RoundConfig& round, Random& chance) {
  const float percent = 100 * chance.Range(round.discountLimit[0], round.discountLimit[1]);
  if (round.discountType != 1) return static_cast<int>(std::lround(percent));
  constexpr int kStep = 5;
  // 23 percent gives 4 whole steps and perhaps one more, so 20 or 25. With limits up to 0.9 the
  // result is 95 at most, which keeps the divisor in `MakeItem` above zero.
  return (static_cast<int>(percent) / kStep + chance.Range(0, 2)) * kStep;
}

// Takes one of the prices that are left. Price and discount are drawn together until the card says
// a whole number.
Game13ItemModel MakeItem(const Game13RoundConfig& round, std::vector<int>& prices, Random& chance) {
  constexpr int kTries = 100;
  const auto draw = [&] { return chance.Range(0, static_cast<int>(prices.size())); };
  int at = draw(), discount = 0;
  // A draw of 0 percent doesn't end the loop. After the last try the card keeps the price drawn
  // last, without a discount.
  if (chance.Value() < round.discountProbability)
    for (int i = 0; i < kTries && !discount; ++i) {
      const int wanted = GetDiscount(round, chance);
      at = draw();
      // At 25 percent a cost of 60 fits, as 6000 / 75 = 80; 50 doesn't, as 5000 leaves 50 over.
      if (prices[static_cast<size_t>(at)] * 100 % (100 - wanted) == 0) discount = wanted;
    }
  const int num = prices[static_cast<size_t>(at)];
  prices.erase(prices.begin() + at);
  return {.num = num, .price = num * 100 / (100 - discount), .discount = discount};
}

}  // namespace

void Game13RoundConfig::Read(Columns& row) {
  row("RoundId", passID)("NumberMin", numberMin)("NumberMax", numberMax);
  row("EntityCount", entityCount)("MarkRatio", markRatio);
  row("DiscountProbability", discountProbability)("DiscountType", discountType);
  row.Maybe("DiscountLimit", discountLimit);
}

std::string Game13RoundConfig::Fault() const {
  if (entityCount < 3 || entityCount > kCells) return "3 to 9 cards fit";
  // Zero marks an empty cell, so prices start at 1. One price for each card keeps the pool from
  // running dry.
  if (numberMin < 1 || numberMax - numberMin + 1 < entityCount) return "there are too few prices";
  // Without discounts nobody reads the limits, so they may be missing.
  if (discountProbability <= 0) return {};
  if (discountLimit.size() != 2) return "a discount needs two limits";
  if (discountLimit[0] < 0 || discountLimit[1] < discountLimit[0] || discountLimit[1] > 0.9f)
    return "discounts lie between 0 and 0.9";
  return {};
}

std::vector<Game13ItemModel> MakeStall(const Game13RoundConfig& round, Random& chance) {
  std::vector<int> prices(static_cast<size_t>(round.numberMax - round.numberMin + 1));
  std::iota(prices.begin(), prices.end(), round.numberMin);
  // Four goods get 4 cells, five get 9, and the rest stay empty.
  const int size = round.entityCount <= kSmallStall ? kSmallStall : kCells;
  const std::vector<int> cells = DrawNumbers(size, round.entityCount, chance);
  const std::vector<int> sprites = DrawNumbers(kGoods, round.entityCount, chance);
  // The sold-out card is one of `entityCount` and takes no price from the pool.
  const bool isOneSoldOut = chance.Value() < round.markRatio;
  std::vector<Game13ItemModel> stall(static_cast<size_t>(size));
  for (size_t i = 0; i < cells.size(); ++i) {
    Game13ItemModel& item = stall[static_cast<size_t>(cells[i])];
    if (i == 0 && isOneSoldOut)
      item.num = Game13ItemModel::kSoldOut;
    else
      item = MakeItem(round, prices, chance);
    item.sprite = sprites[i];
  }
  return stall;
}

bool DoLabelsMatter(const std::vector<Game13ItemModel>& stall) {
  const Game13ItemModel* cheapest = nullptr;
  int least = INT_MAX;  // that a card says
  for (const Game13ItemModel& item : stall) {
    if (!item.IsForSale()) continue;
    if (!cheapest || item.num < cheapest->num) cheapest = &item;
    least = std::min(least, item.price);
  }
  // Costs of 60 and 70 with cards that say 80 and 70 give true: who goes by the cards alone takes
  // the wrong one. Equal cards don't count, and a stall with nothing for sale gives false.
  return cheapest && least < cheapest->price;
}

}  // namespace game13
