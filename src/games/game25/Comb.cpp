/*
 * Turns cells into places counted in half steps and rows from the middle, and back again, so that
 * lines can be followed with whole numbers.
 */
#include "games/game25/Comb.h"

#include <numeric>
#include <stdexcept>
#include <string>

namespace game25 {

EXPOSE_RECORD(Dim, row, column)

Dim Dim::Parse(std::string_view text) {
  const size_t dash = text.find('-');
  if (dash == std::string_view::npos) throw std::runtime_error("a cell is a row and a column");
  return {std::stoi(std::string(text.substr(0, dash))),
          std::stoi(std::string(text.substr(dash + 1)))};
}

bool Comb::Has(Dim cell) const {
  return cell.row >= 0 && cell.row < Rows() && cell.column >= 0 && cell.column < Columns(cell.row);
}

std::vector<Dim> Comb::Cells() const {
  std::vector<Dim> cells;
  for (int row = 0; row < Rows(); ++row)
    for (int column = 0; column < Columns(row); ++column) cells.push_back({row, column});
  return cells;
}

// A shorter row starts one half step further in for each row away from the middle: with size 5,
// cell 0-0 lies at 0 + 2 - 4 = -2, two rows up.
std::pair<int, int> Comb::PlaceOf(Dim cell) const {
  const int away = std::abs(cell.row - Middle());
  return {2 * cell.column + away - (size - 1), Middle() - cell.row};
}

Dim Comb::CellAt(int x, int y) const { return {Middle() - y, (x + size - 1 - std::abs(y)) / 2}; }

// The gcd is the number of equal steps that land on middles: from -4,0 to 4,0 it is gcd(4, 0) = 4,
// so five cells. Equal ends give 0, which is raised to 1, and the cell comes twice.
std::vector<Dim> Comb::Through(Dim from, Dim to) const {
  const auto [x, y] = PlaceOf(from);
  const auto [endX, endY] = PlaceOf(to);
  // Half steps and rows are odd or even together, wherever a cell is.
  const int steps = std::max(std::gcd((endX - x - (endY - y)) / 2, endY - y), 1);
  std::vector<Dim> cells;
  for (int i = 0; i <= steps; ++i)
    cells.push_back(CellAt(x + (endX - x) / steps * i, y + (endY - y) / steps * i));
  return cells;
}

}  // namespace game25
