#pragma once
#include "game/GameRoundConfig.h"

namespace game15 {

// A row of "Game15PassConfig".
struct Game15RoundConfig : RoundRow {
  OBJECT(Game15RoundConfig, RoundRow)
  int passID = 0;
  int MapID = 0;  // the picture: a row of "Game15MapDataConfig"
  int itemCount = 0;
  void Read(Columns& row) override;
  std::string Fault() const override;
};

}  // namespace game15
