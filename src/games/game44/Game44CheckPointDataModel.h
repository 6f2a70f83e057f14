#pragma once
#include "game/kit/RoundModel.h"
#include "games/game44/Game44Rules.h"
#include "net/protocol/statistics/game44.pb.h"

namespace game44 {

// Its records hold the boards that were solved.
struct Game44CheckPointDataModel : RoundModel<Game44RoundConfig, wire::Game44DepthData> {
  OBJECT(Game44CheckPointDataModel, GameCheckPointDataModel)
  wire::Game44DepthData GenDepthData() override;
};

}  // namespace game44
