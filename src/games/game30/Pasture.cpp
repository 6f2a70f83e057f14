/*
 * Turns the numbers of posts, cells and rails into one another by arithmetic alone. With 2 rows
 * and 3 columns, cell 4 has rails 15, 7, 14 and 4 to its right, below, left and above; 4 joins
 * posts 5 and 6, 14 joins 5 and 9.
 */
#include "games/game30/Pasture.h"

#include <algorithm>

namespace game30 {

std::array<int, 4> Pasture::PointsAround(int point) const {
  const int column = point % (columns + 1), row = point / (columns + 1);
  return {column < columns ? point + 1 : -1, row < rows ? point + columns + 1 : -1,
          column > 0 ? point - 1 : -1, row > 0 ? point - columns - 1 : -1};
}

std::array<int, 4> Pasture::LinesAround(int point) const {
  std::array<int, 4> lines = PointsAround(point);
  for (int& line : lines)
    if (line >= 0) line = LineBetween(point, line);
  return lines;
}

std::array<int, 4> Pasture::SidesOf(int cell) const {
  const int upright = (rows + 1) * columns + cell + cell / columns;
  return {upright + 1, cell + columns, upright, cell};
}

std::pair<int, int> Pasture::EndsOf(int line) const {
  if (IsUpright(line)) {
    const int upper = line - (rows + 1) * columns;
    return {upper, upper + columns + 1};
  }
  const int left = line + line / columns;
  return {left, left + 1};
}

// The posts must be real neighbours: the end of one row and the start of the next also differ by
// 1.
int Pasture::LineBetween(int point, int other) const {
  const int first = std::min(point, other);
  if (std::max(point, other) == first + 1) return first - first / (columns + 1);
  return (rows + 1) * columns + first;
}

}  // namespace game30
