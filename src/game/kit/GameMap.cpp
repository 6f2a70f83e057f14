/*
 * Turns a table of board sizes into models, one per row, whose lengths are enlarged or shrunk by
 * one factor so that the board fills the canvas width between its margins. Lookup goes by place in
 * the table.
 */
#include "game/kit/GameMap.h"

#include "foundation/EternalGameObject.h"
#include "game/Columns.h"

EXPOSE_RECORD(GameMapModel, id, mapRow, mapColumn, cellSizeWidth, cellSizeHeight,
              cellShadowSizeWidth, cellShadowSizeHeight, cellSpacingWidth, cellSpacingHeight,
              repairSpace, screenSpace, mapSize)
EXPOSE_RECORD(GameMap, gameMapModels, GetTargetMapData)

namespace {

// There is one gap fewer than cells: 4 cells of 100, gaps of 10 and a padding of 30 give 60 + 400
// + 30 = 490.
float Length(int cells, float size, float spacing, int padding) {
  return 2 * static_cast<float>(padding) + static_cast<float>(cells) * size +
         static_cast<float>(cells - 1) * spacing;
}

}  // namespace

GameMap::GameMap(const JsonData& table) {
  for (const JsonData& row : table) {
    GameMapModel& map = gameMapModels.emplace_back();
    Columns columns(row);
    columns("Id", map.id)("MapRow", map.mapRow)("MapColumn", map.mapColumn);
    columns("CellSizeWidth", map.cellSizeWidth)("CellSizeHeight", map.cellSizeHeight);
    columns.Maybe("cellShadowSizeWidth", map.cellShadowSizeWidth);
    columns.Maybe("cellShadowSizeHeight", map.cellShadowSizeHeight);
    columns("CellSpacingWidth", map.cellSpacingWidth)("CellSpacingHeight", map.cellSpacingHeight);
    columns.Maybe("RepairSpace", map.repairSpace).Maybe("ScreenSpace", map.screenSpace);
    const Vec2 size{Length(map.mapColumn, map.cellSizeWidth, map.cellSpacingWidth, map.repairSpace),
                    Length(map.mapRow, map.cellSizeHeight, map.cellSpacingHeight, map.repairSpace)};
    const float room = EternalGameObject::canvasWidth - 2 * static_cast<float>(map.screenSpace);
    // A room of 980 for a width of 490 doubles the lengths. Only the width decides; the height
    // follows, however many rows there are.
    const float scale = room / size.x;
    map.mapSize = size * scale;
    for (float* length : {&map.cellSizeWidth, &map.cellSizeHeight, &map.cellShadowSizeWidth,
                          &map.cellShadowSizeHeight, &map.cellSpacingWidth, &map.cellSpacingHeight})
      *length *= scale;
  }
}

const GameMapModel& GameMap::GetTargetMapData(int index) const {
  // An index of 0 wraps to a huge number, so `at` throws for it as it does past the end.
  return gameMapModels.at(static_cast<size_t>(index - 1));
}
