#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// A square of fields that lie as they have grown: in each row, column and field every digit stands
// once.
namespace game20 {

// A row of "Game20PassConfig".
struct Game20RoundConfig : RoundRow {
  OBJECT(Game20RoundConfig, RoundRow)
  int passId = 0;
  int palaceNum = 0;   // digits, which are also rows, columns and fields
  int knownCount = 0;  // cells that show theirs from the beginning

  void Read(Columns& row) override;
  std::string Fault() const override;
};

// The digits as they stand now. Cells count row by row.
class Game20Board {
 public:
  struct Step {
    int cell, digit;
  };

  Game20Board() = default;
  // The field of each cell, from 0; all are empty.
  Game20Board(int size, std::vector<int> fields);

  int Size() const { return size_; }
  int Cells() const { return size_ * size_; }
  int FieldOf(int cell) const { return fields_.at(static_cast<size_t>(cell)); }
  int DigitOf(int cell) const { return digits_.at(static_cast<size_t>(cell)); }
  int EmptyCount() const;
  // 0 takes the digit away.
  void Put(int cell, int digit) { digits_.at(static_cast<size_t>(cell)) = digit; }
  // No other cell of its row, column or field holds it.
  bool CanTake(int cell, int digit) const;
  bool IsClash(int cell) const { return DigitOf(cell) && !CanTake(cell, DigitOf(cell)); }
  bool IsSolved() const;
  // Each is certain without a guess: its cell takes no other digit, or its digit has no other place
  // in a row, column or field. A cell can be there twice.
  std::vector<Step> Certain() const;

 private:
  std::array<size_t, 3> UnitsOf(int cell) const;

  int size_ = 0;
  std::vector<int> fields_, digits_;
  std::vector<std::vector<int>> units_;  // the cells of each row, column and field
};

struct Game20Puzzle {
  Game20Board board;         // what is given
  std::vector<int> answers;  // the digit of each cell
};

// `known` digits are given, and the others follow one after the other. Throws when there is no such
// board.
Game20Puzzle MakePuzzle(int size, int known, engine::Random& chance);

}  // namespace game20
