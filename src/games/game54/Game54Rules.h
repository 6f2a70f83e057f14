#pragma once
#include "engine/Geometry.h"
#include "game/GameRoundConfig.h"
#include "game/kit/Polyomino.h"

namespace game54 {

// A row of "Game54PassConfig".
struct Game54RoundConfig : RoundRow {
  OBJECT(Game54RoundConfig, RoundRow)
  int passID = 0;
  int MapID = 0;  // the blanket: the row of "Game54MapDateConfig" whose "PassID" is one less
  void Read(Columns& row) override;
};

// A blanket: how it is cut, and the wool of each of its squares, both row by row.
struct Blanket {
  std::vector<polyomino::GridInfo> grids;
  std::vector<engine::Color> wool;

  // Throws when the squares aren't listed as they should be.
  explicit Blanket(const JsonData& row);
};

}  // namespace game54
