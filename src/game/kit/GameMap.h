#pragma once
#include <vector>

#include "engine/Engine.h"
#include "foundation/JsonData.h"

// One size of a board; a row of "Game{N}MapSizeConfig". Cells and gaps are scaled to the canvas.
struct GameMapModel {
  RECORD(GameMapModel)
  int id = 0, mapRow = 0, mapColumn = 0;
  float cellSizeWidth = 0, cellSizeHeight = 0, cellShadowSizeWidth = 0, cellShadowSizeHeight = 0,
        cellSpacingWidth = 0, cellSpacingHeight = 0;
  int repairSpace = 30, screenSpace = 50;  // padding inside the board, margin outside
  Vec2 mapSize;
};

// The board sizes of a game, in the order of its table.
class GameMap {
  RECORD(GameMap)
  std::vector<GameMapModel> gameMapModels;

  GameMap() = default;
  explicit GameMap(const JsonData& table);
  // Counts from 1, whatever the row's id says.
  const GameMapModel& GetTargetMapData(int index) const;
};
