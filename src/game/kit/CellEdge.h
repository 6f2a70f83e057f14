#pragma once
#include "engine/Geometry.h"

class CellBoard;

// An edge of a cell of a board, and how to find the one that a finger means.
//
//   const CellEdge edge = CellEdge::Nearest(*board, event.position);
//   cut->SetPosition(board->PlaceAt(edge.Middle()));
struct CellEdge {
  enum Side { Right = 0, Down = 1, Left = 2, Up = 3 };
  int column = 0, row = 0;
  Side side = Right;

  // Nearest to a place on the screen; beside the board, the nearest one of its rim.
  static CellEdge Nearest(const CellBoard& board, engine::Vec2 world);
  // Between a cell and its neighbour, counted row by row.
  static CellEdge Between(const CellBoard& board, int cell, int next);

  // For `CellBoard::PlaceAt`.
  engine::Vec2 Middle() const;
  bool IsUpright() const { return side == Right || side == Left; }
  // The same edge as the neighbour sees it; on the rim, that one lies beside the board.
  CellEdge Across() const;
  // The cell, or -1 beside the board.
  int CellOn(const CellBoard& board) const;
  friend bool operator==(const CellEdge&, const CellEdge&) = default;
};
