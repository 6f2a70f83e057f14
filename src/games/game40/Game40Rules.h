#pragma once
#include <vector>

#include "game/GameRoundConfig.h"

class JsonData;

// A board of stamps with a price at the end of each row and column: the stamps that are chosen in a
// line must add up to it.
namespace game40 {

// A row of "Game40PassConfig".
struct Game40RoundConfig : RoundRow {
  OBJECT(Game40RoundConfig, RoundRow)
  int RoundId = 0, DataId = 0;
  void Read(Columns& row) override;
};

enum class Stamp { Normal, Selected, Wrong };

// A board of "Gme40MapDateConfig", and what the player has done to it.
class Game40Model {
 public:
  int mapSizeId = 0, mapDateId = 0, maxGroupNum = 0;
  std::vector<int> itemNums;  // row by row with the prices, but without the last corner
  std::vector<int> itemType;  // 1: belongs to the answer

  // Throws when the numbers don't make a board.
  static Game40Model Read(const JsonData& row);

  int Side() const { return side_; }  // with the prices
  bool IsStamp(int cell) const { return cell % side_ < side_ - 1 && cell / side_ < side_ - 1; }
  Stamp StateOf(int cell) const { return stamps_.at(static_cast<size_t>(cell)); }
  // The same choice once more takes it back.
  void Tap(int cell, Stamp choice);
  int CountSelected() const;

  // Lines: first the rows, then the columns.
  int Lines() const { return 2 * (side_ - 1); }
  int PriceOf(int line) const;  // the cell that says what the line must cost
  int SumOf(int line, bool isAll) const;
  bool IsRight(int line) const {
    return SumOf(line, false) == itemNums[static_cast<size_t>(PriceOf(line))];
  }
  bool IsTooMuch(int line) const {
    return SumOf(line, false) > itemNums[static_cast<size_t>(PriceOf(line))];
  }
  bool IsAnyTooMuch() const;
  bool IsSolved() const;

 private:
  int side_ = 1;
  std::vector<Stamp> stamps_;
};

}  // namespace game40
