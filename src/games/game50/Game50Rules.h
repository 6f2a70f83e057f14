#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "game/GameRoundConfig.h"
#include "game/kit/SameShape.h"

class JsonData;

// A stack of blocks and its shadows on the floor and on two walls.
namespace game50 {

// A row of "Game50PassConfig".
struct Game50RoundConfig : RoundRow {
  OBJECT(Game50RoundConfig, RoundRow)
  int PassID = 0;
  int MapDataID = 0;  // the stack
  int XRotate = 0;
  void Read(Columns& row) override;
};

// A row of "Game50MapSizeConfig": boards of so many tiles a side, each so large.
struct Game50MapModel {
  int MapId = 0, MapSize = 0;
  float GridSize = 0;
};

enum Board { kDown, kLeft, kRight, kBoards };

// A row of "Game50MapDateConfig".
struct Game50Model {
  int MapId = 0, MapSizeId = 0;
  engine::Vec3 MaxCubeSize;                          // the box around the blocks
  engine::Vec3 Center;                               // its middle
  std::vector<engine::Vec3> ItemPos;                 // the middles of the blocks; y is up
  std::array<std::vector<Placed>, kBoards> shadows;  // columns from the left, rows from above

  // Throws when it can't be read.
  explicit Game50Model(const JsonData& row);
  // Most for a box that is half full.
  float HardLevel() const;
};

// Where a tile lies in space, in tiles from the corner that all boards have in common.
engine::Vec3 PlaceOf(Board board, int size, int column, int row);
// Whether this block keeps the light from that tile.
bool Shades(engine::Vec3 block, Board board, int size, Placed tile);

}  // namespace game50
