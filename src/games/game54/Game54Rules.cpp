/*
 * Reads a round's row and builds its blanket from the map's JSON. Whatever doesn't fit the
 * expected form throws, so a finished Blanket has one wool colour per square, in the same order as
 * its grids.
 */
#include "games/game54/Game54Rules.h"

#include "foundation/JsonData.h"

namespace game54 {

EXPOSE(Game54RoundConfig, passID, MapID)

namespace {

using Numbers = std::vector<float>;

// Callers index the result without checking, which the exact count allows.
Numbers Read(const JsonData& from, const char* column, size_t count) {
  Numbers numbers;
  Columns{from}(column, numbers);
  if (numbers.size() != count)
    throw std::runtime_error(std::string(column) + " has not " + std::to_string(count) +
                             " numbers");
  return numbers;
}

polyomino::Dim ReadDim(const JsonData& from) {
  const Numbers dim = Read(from, "Dim", 2);
  return {static_cast<int>(dim[0]), static_cast<int>(dim[1])};
}

}  // namespace

void Game54RoundConfig::Read(Columns& row) { row("PassID", passID)("MapID", MapID); }

Blanket::Blanket(const JsonData& row) {
  const polyomino::Dim size = ReadDim(row);
  for (const JsonData& from : row["GridList"]) {
    const int index = static_cast<int>(grids.size());
    polyomino::GridInfo& grid = grids.emplace_back();
    grid.dim = ReadDim(from);
    // size.y is tested first, as it is the divisor. With 6 columns, the square at index 15 has to
    // be (2, 3).
    if (size.y < 1 || grid.dim != polyomino::Dim{index / size.y, index % size.y})
      throw std::runtime_error("the squares of a blanket aren't listed row by row");
    // "0" is a hole; what is neither that nor "1" stays free when all pieces lie.
    const std::string& active = from["Active"].Text();
    grid.IsActive = active != "0";
    if (active == "1") Columns{from}("GroupID", grid.GroupID);
    // Added for holes too, before they are skipped; otherwise wool and grids would no longer share
    // their indices.
    engine::Color& color = wool.emplace_back();
    if (!grid.IsActive) continue;
    const Numbers parts = ::game54::Read(from, "Color", 4);
    color = {parts[0], parts[1], parts[2], parts[3]};
  }
  // This also catches a list that runs on past the last row, which the check of each square lets
  // through.
  if (static_cast<int>(grids.size()) != size.x * size.y)
    throw std::runtime_error("squares of a blanket are missing");
}

}  // namespace game54
