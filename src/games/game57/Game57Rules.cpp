#include "games/game57/Game57Rules.h"

#include <cstdint>

namespace game57 {

EXPOSE(Game57RoundConfig)

int GetChangeId(int id, int mapType) {
  int column = id % kSide, row = id / kSide;
  if (mapType >= 4) std::swap(column, row);
  // Ways 4 to 7 name the new row by the old column: their bits come in the other order.
  const bool isColumn = mapType < 4 ? mapType & 1 : mapType & 2;
  const bool isRow = mapType < 4 ? mapType & 2 : mapType & 1;
  if (isColumn) column = kSide - 1 - column;
  if (isRow) row = kSide - 1 - row;
  return row * kSide + column;
}

void Game57RequestDate::Add(int id, double seconds) {
  const char* comma = roundData2.empty() ? "" : ",";
  roundData2 += comma + std::to_string(id);
  // A clock that counts in parts of a second may miss a millisecond by a hair.
  roundData3 += comma + std::to_string(static_cast<int64_t>(seconds * 1000 + 1e-6));
}

}  // namespace game57
