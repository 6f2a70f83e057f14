#pragma once
#include <vector>

#include "games/game30/Game30Rules.h"

namespace game30 {

// What the player has built: a fence that grows from the gate, post by post, and dots as notes.
// Every change judges the whole board.
class Checker {
 public:
  enum class Step { Nothing, Forward, Back, Closed, Dotted };
  enum class Look { Normal, Dotted, Right, MultipleRight, Wrong };

  Checker() = default;
  explicit Checker(Puzzle puzzle);

  // From a post to its neighbour: builds or takes back a rail at the fence's end, else sets dots.
  Step Connect(int point, int next);
  // Takes a dotted line's dots away, or cuts the fence there: what follows becomes dots. False:
  // nothing was there.
  bool OnClickLine(int line);
  // The fence as it was meant.
  void ShowRoute();

  const Puzzle& ThePuzzle() const { return puzzle_; }
  // Posts in the order in which they were reached; the first one is the gate.
  const std::vector<int>& Route() const { return route_; }
  int StartPoint() const { return route_.front(); }
  int LastPoint() const { return route_.back(); }
  bool IsDone() const { return isDone_; }
  Look LookOf(int line) const;
  bool IsOnRoute(int point) const;
  bool IsWrongCell(int cell) const { return wrongCells_[static_cast<size_t>(cell)]; }
  bool HasWrongCell() const;
  // The last rail came back to the gate, and something isn't right yet.
  bool IsClosedTooEarly() const { return isClosing_ && !isDone_; }

  int moveCount = 0, linkCount = 0, rightCount = 0;

 private:
  int LineAt(size_t step) const;  // from that post of the route to the next
  int ConnectionNum(int line) const;
  void Cut(int line);
  bool ChangeOperationRouteState(bool circuit);

  Puzzle puzzle_;
  std::vector<int> route_;
  std::vector<bool> dotted_, wrongLines_, wrongCells_;
  bool isClosing_ = false, isDone_ = false;
};

}  // namespace game30
