#pragma once
#include <climits>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A stall of goods with prices, some less a discount. They are taken from the cheapest one on.
namespace game13 {

// A row of "Game13PassConfig".
struct Game13RoundConfig : RoundRow {
  OBJECT(Game13RoundConfig, RoundRow)
  int passID = 0;
  int numberMin = 0, numberMax = 0;  // of what the goods cost now
  int entityCount = 0;
  float markRatio = 0;  // how often one of them is sold out
  float discountProbability = 0;
  int discountType = 0;              // 1: in steps of five percent
  std::vector<float> discountLimit;  // the least and the most, as parts of the price

  void Read(Columns& row) override;
  std::string Fault() const override;
};

// A cell of the stall.
struct Game13ItemModel {
  static constexpr int kSoldOut = INT_MAX;
  int num = 0;       // what it costs now; 0: the cell is empty
  int price = 0;     // what the card says
  int discount = 0;  // in percent
  int sprite = 0;

  bool IsForSale() const { return num && num != kSoldOut; }
};

constexpr int kCells = 9;       // at most
constexpr int kSmallStall = 4;  // cells for as few goods as fill them
constexpr int kGoods = 10;      // pictures

// All cells, row by row. Every price is a whole number, and no two goods cost the same.
std::vector<Game13ItemModel> MakeStall(const Game13RoundConfig& round, engine::Random& chance);
// Whether some card says less than that of the cheapest goods.
bool DoLabelsMatter(const std::vector<Game13ItemModel>& stall);

}  // namespace game13
