#pragma once
#include "game/kit/RoundModel.h"
#include "games/game33/Game33Rules.h"
#include "net/protocol/statistics/game33.pb.h"

namespace game33 {

struct Game33CheckPointDataModel : RoundModel<Game33RoundConfig, wire::Game33DepthData> {
  OBJECT(Game33CheckPointDataModel, GameCheckPointDataModel)
  wire::Game33DepthData GenDepthData() override;
};

}  // namespace game33
