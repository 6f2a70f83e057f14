#pragma once
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

// Two neighbouring peas make a pod, and no two pods hold the same two numbers. Cells are counted
// row by row.
namespace game28 {

// A row of "Game28PassConfig".
struct Game28RoundConfig : RoundRow {
  OBJECT(Game28RoundConfig, RoundRow)
  int RoundId = 0;
  int Count = 0;  // the numbers are those below it
  int MapId = 0;  // counts from 1

  void Read(Columns& row) override;
  std::string Fault() const override;
};

// For each cell the one it shares a pod with; -1: none.
using Partners = std::vector<int>;

// What the player has made of the peas so far.
class Game28Board {
 public:
  Game28Board() = default;
  explicit Game28Board(std::vector<int> numbers)
      : numbers_(std::move(numbers)), partners_(numbers_.size(), -1) {}

  int Cells() const { return static_cast<int>(numbers_.size()); }
  int Num(int cell) const { return numbers_.at(static_cast<size_t>(cell)); }
  int PartnerOf(int cell) const { return partners_.at(static_cast<size_t>(cell)); }
  const std::vector<int>& Numbers() const { return numbers_; }

  // What touching an edge does. `next` is the neighbour, -1 on the rim. A pod across it opens, else
  // a new one closes, for which others make room; then it is true.
  bool Connect(int cell, int next);
  // A note that these two don't belong together, or not any more.
  void Cut(int cell, int next);
  // Pairs with the smaller cell first.
  const std::set<std::pair<int, int>>& Cuts() const { return cuts_; }
  std::set<std::pair<int, int>> Pods() const;

  bool IsFull() const;
  // A cell of each pod whose numbers are in another one, too.
  std::vector<int> Alike() const;
  bool IsSolved() const { return IsFull() && Alike().empty(); }

 private:
  void Open(int cell);

  std::vector<int> numbers_;
  Partners partners_;
  std::set<std::pair<int, int>> cuts_;
};

struct Game28Puzzle {
  Game28Board board;
  Partners answer;
};

// Of several drawn boards the one with the fewest solutions: people can reason instead of guess.
// Throws when the numbers don't suffice for a board of that size.
Game28Puzzle MakePuzzle(int columns, int rows, int count, engine::Random& chance);

// All ways to solve the board, or as many as wanted.
std::vector<Partners> Solve(const std::vector<int>& numbers, int columns, size_t most);

}  // namespace game28
