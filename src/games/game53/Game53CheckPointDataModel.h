#pragma once
#include "game/kit/RoundModel.h"
#include "games/game53/Game53Rules.h"
#include "net/protocol/statistics/game53.pb.h"

namespace game53 {

struct Game53CheckPointDataModel : RoundModel<Game53RoundConfig, wire::Game53DepthData> {
  OBJECT(Game53CheckPointDataModel, GameCheckPointDataModel)
  // Touches on what may be destroyed.
  int rightClickNum = 0;
  wire::Game53DepthData GenDepthData() override;
};

}  // namespace game53
