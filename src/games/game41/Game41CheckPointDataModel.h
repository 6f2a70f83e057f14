#pragma once
#include "game/kit/RoundModel.h"
#include "games/game41/Game41Rules.h"
#include "net/protocol/statistics/game41.pb.h"

namespace game41 {

// Its records hold the boards that were solved.
struct Game41CheckPointDataModel : RoundModel<Game41RoundConfig, wire::Game41DepthData> {
  OBJECT(Game41CheckPointDataModel, GameCheckPointDataModel)
  int leastTaps = 0;  // that would have solved them
  wire::Game41DepthData GenDepthData() override;
};

}  // namespace game41
