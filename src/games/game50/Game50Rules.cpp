/*
 * Holds the rules that need no scene: reads stacks and their shadows from table rows, places tiles
 * in space and tells which blocks shade a tile. Shades measures from the places that PlaceOf
 * gives, so both share one set of axes.
 */
#include "games/game50/Game50Rules.h"

#include <cmath>
#include <stdexcept>

#include "foundation/JsonData.h"

namespace game50 {

EXPOSE(Game50RoundConfig, PassID, MapDataID, XRotate)

void Game50RoundConfig::Read(Columns& row) {
  row("PassID", PassID)("MapDataID", MapDataID)("XRotate", XRotate);
}

namespace {

// "1,0,2"; the third number may be missing.
engine::Vec3 Numbers(const JsonData& cell) {
  engine::Vec3 place;
  if (std::sscanf(cell.Text().c_str(), "%f,%f,%f", &place.x, &place.y, &place.z) < 2)
    throw std::runtime_error("no place: '" + cell.Text() + "'");
  return place;
}

}  // namespace

Game50Model::Game50Model(const JsonData& row)
    : MapId(row.TryGetInt("MapId")),
      MapSizeId(row.TryGetInt("MapSizeId")),
      MaxCubeSize(Numbers(row["MaxCubeSize"])),
      Center(Numbers(row["Center"])) {
  for (const JsonData& block : row["ItemPos"]) ItemPos.push_back(Numbers(block));
  // In the order of Board, as shadows is read with a board as its index.
  constexpr const char* kShadows[]{"DownPos", "leftPos", "RightPos"};
  for (size_t board = 0; board < shadows.size(); ++board)
    for (const JsonData& tile : row[kShadows[board]]) {
      const engine::Vec3 place = Numbers(tile);
      shadows[board].push_back({static_cast<int>(place.x), static_cast<int>(place.y)});
    }
}

float Game50Model::HardLevel() const {
  // Hardest when the box is half full: in 27 places 5 blocks give 5, and 20 give 7.
  const float half = MaxCubeSize.x * MaxCubeSize.y * MaxCubeSize.z / 2;
  return half - std::abs(half - static_cast<float>(ItemPos.size()));
}

// Rows count down from the top of a wall: at size 3, the left wall's column 0, row 0 is at (0,
// 2.5, 2.5).
engine::Vec3 PlaceOf(Board board, int size, int column, int row) {
  const float right = static_cast<float>(column) + 0.5f, down = static_cast<float>(row) + 0.5f;
  const auto edge = static_cast<float>(size);
  switch (board) {
    case kLeft:
      return {0, edge - down, edge - right};
    case kRight:
      return {right, edge - down, 0};
    default:
      return {right, 0, down};
  }
}

bool Shades(engine::Vec3 block, Board board, int size, Placed tile) {
  // They differ only along the way of the light.
  const engine::Vec3 way =
      PlaceOf(board, size, tile.x, tile.y) - (block + engine::Vec3{0.5f, 0.5f, 0.5f});
  // The axis across the board is left out. Block (1, 0, 2) has its middle at (1.5, 0.5, 2.5) and
  // shades the floor's column 1, row 2 with off = 0.
  const float off = (board == kLeft ? 0 : std::abs(way.x)) +
                    (board == kDown ? 0 : std::abs(way.y)) +
                    (board == kRight ? 0 : std::abs(way.z));
  return off < 0.1f;
}

}  // namespace game50
