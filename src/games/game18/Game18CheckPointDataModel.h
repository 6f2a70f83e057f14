/*
 * Binds the round model to this game's row and data types, and replaces how the depth data is
 * made.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game18/Game18Rules.h"
#include "net/protocol/statistics/game18.pb.h"

namespace game18 {

struct Game18CheckPointDataModel : RoundModel<Game18RoundConfig, wire::Game18DepthData> {
  OBJECT(Game18CheckPointDataModel, GameCheckPointDataModel)
  wire::Game18DepthData GenDepthData() override;
};

}  // namespace game18
