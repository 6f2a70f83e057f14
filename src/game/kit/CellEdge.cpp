/*
 * Turns a touch or a pair of neighbouring cells into a cell and one of its sides, and that back
 * into board coordinates or a cell's index. The edge between two cells has two names, one from
 * each cell; `Across` changes one into the other, and comparison takes them for different.
 */
#include "game/kit/CellEdge.h"

#include <algorithm>
#include <cmath>

#include "game/kit/CellBoard.h"

namespace {

// In the order of `Side`, with y growing downwards. Opposite sides are two apart, which `Across`
// relies on.
engine::Vec2 StepOf(CellEdge::Side side) {
  constexpr engine::Vec2 kSteps[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
  return kSteps[side];
}

}  // namespace

CellEdge CellEdge::Nearest(const CellBoard& board, engine::Vec2 world) {
  const engine::Vec2 at = board.CellsAt(world);
  CellEdge edge;
  edge.column = std::clamp(static_cast<int>(std::lround(at.x)), 0, board.Columns() - 1);
  edge.row = std::clamp(static_cast<int>(std::lround(at.y)), 0, board.Rows() - 1);
  const float x = at.x - static_cast<float>(edge.column), y = at.y - static_cast<float>(edge.row);
  // The larger offset from the cell's middle decides: a touch at (2.3, 1.1) gives column 2, row 1,
  // Right.
  if (std::abs(x) > std::abs(y))
    edge.side = x > 0 ? Right : Left;
  else
    edge.side = y > 0 ? Down : Up;
  return edge;
}

CellEdge CellEdge::Between(const CellBoard& board, int cell, int next) {
  const int columns = board.Columns();
  const Side side = next == cell + 1 ? Right : next == cell - 1 ? Left : next > cell ? Down : Up;
  return {cell % columns, cell / columns, side};
}

engine::Vec2 CellEdge::Middle() const {
  return engine::Vec2{static_cast<float>(column), static_cast<float>(row)} + StepOf(side) * 0.5f;
}

CellEdge CellEdge::Across() const {
  const engine::Vec2 step = StepOf(side);
  return {column + static_cast<int>(step.x), row + static_cast<int>(step.y),
          static_cast<Side>((side + 2) % 4)};
}

int CellEdge::CellOn(const CellBoard& board) const {
  const bool isThere = column >= 0 && row >= 0 && column < board.Columns() && row < board.Rows();
  return isThere ? row * board.Columns() + column : -1;
}
