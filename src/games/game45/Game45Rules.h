#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Numbers on a plate: all rings and all sectors have the same sum, and no number stands there
// twice. Cells are counted ring by ring, from the inner one.
namespace game45 {

// A row of "Game45PassConfig".
struct Game45RoundConfig : RoundRow {
  OBJECT(Game45RoundConfig, RoundRow)
  int RoundId = 1;
  int MapSizeId = 2;                                       // rings, and as many sectors
  int NumberOfPromptNumbers = 3;                           // cells that show their number
  int MinimumInitialNumber = 4, MaximumInitialNumber = 5;  // added to all, up to but not including
  int EquivarianceSequenceDifference = 6;                  // from one number to the next

  void Read(Columns& row) override;
  std::string Fault() const override;
};

// The numbers from 1 on, row by row; all rows, columns and diagonals have the same sum. From 3 up.
std::vector<int> MagicSquare(int size);

class Game45Board {
 public:
  static constexpr int kEmpty = -1, kMostDigits = 4;

  Game45Board() = default;
  Game45Board(const Game45RoundConfig& round, engine::Random& chance);
  // Of any numbers; those that are empty are for the player.
  Game45Board(int size, int total, std::vector<int> nums);

  int Size() const { return size_; }
  int Cells() const { return size_ * size_; }
  int Total() const { return total_; }
  int Num(int cell) const { return nums_.at(static_cast<size_t>(cell)); }
  bool IsPrompt(int cell) const { return isPrompt_.at(static_cast<size_t>(cell)); }
  // What the cell had when the board was made.
  int AnswerOf(int cell) const { return answers_.at(static_cast<size_t>(cell)); }
  // There is always a ring or a sector that lacks a single number, until none is missing.
  bool OpensStepByStep() const;

  // A digit more; false when there is no room for it.
  bool AddNum(int cell, int digit);
  void ClearNum(int cell) { nums_.at(static_cast<size_t>(cell)) = kEmpty; }

  // Whether the number stands in another cell, too.
  bool IsRepetition(int cell) const;
  bool IsRingRight(int ring) const { return IsRight(ring * size_, 1); }
  bool IsSectorRight(int sector) const { return IsRight(sector, size_); }
  bool IsFull() const;
  bool IsSolved() const;

 private:
  bool IsRight(int first, int step) const;
  void ChoosePrompts(int count, engine::Random& chance);

  int size_ = 0, total_ = 0;
  std::vector<int> nums_, answers_;
  std::vector<bool> isPrompt_;
};

}  // namespace game45
