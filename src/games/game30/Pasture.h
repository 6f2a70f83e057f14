#pragma once
#include <array>
#include <utility>

namespace game30 {

// Cells with a post at each corner and room for a rail on each side. All are counted row by row,
// rails that lie before those that stand.
struct Pasture {
  int rows = 0, columns = 0;

  int Cells() const { return rows * columns; }
  int Points() const { return (rows + 1) * (columns + 1); }
  int Lines() const { return (rows + 1) * columns + rows * (columns + 1); }
  bool IsUpright(int line) const { return line >= (rows + 1) * columns; }

  // Right, down, left, up; -1 where the board ends.
  std::array<int, 4> PointsAround(int point) const;
  std::array<int, 4> LinesAround(int point) const;
  std::array<int, 4> SidesOf(int cell) const;
  std::pair<int, int> EndsOf(int line) const;
  // Of two neighbours.
  int LineBetween(int point, int other) const;
};

}  // namespace game30
