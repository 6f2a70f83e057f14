#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Engine.h"

// The honeycomb: its cells, and where they lie.
namespace game25 {

// A cell: its row from the top, and its place in that row.
struct Dim {
  RECORD(Dim)
  int row = 0, column = 0;
  auto operator<=>(const Dim&) const = default;
  static Dim Parse(std::string_view text);
};
// Of a bee that has no cell yet.
inline constexpr Dim kNowhere{-1, -1};

// A hexagon of hexagonal cells; the row in the middle has `size` of them.
struct Comb {
  int size = 0;

  int Middle() const { return (size + 1) / 2 - 1; }
  int Rows() const { return size == 0 ? 0 : 2 * ((size - 1) / 2) + 1; }
  int Columns(int row) const { return size - std::abs(row - Middle()); }
  bool Has(Dim cell) const;
  std::vector<Dim> Cells() const;
  // From the middle: half steps to the right, and rows upwards.
  std::pair<int, int> PlaceOf(Dim cell) const;
  Dim CellAt(int x, int y) const;
  // The cells whose middles a line runs through, with both ends.
  std::vector<Dim> Through(Dim from, Dim to) const;
};

}  // namespace game25
