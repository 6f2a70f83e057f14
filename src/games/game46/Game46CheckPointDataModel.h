#pragma once
#include "game/kit/RoundModel.h"
#include "games/game46/Game46Rules.h"
#include "net/protocol/statistics/game46.pb.h"

namespace game46 {

// The rounds' records tell of the bars that were finished.
struct Game46CheckPointDataModel : RoundModel<Game46RoundConfig, wire::Game46DepthData> {
  OBJECT(Game46CheckPointDataModel, GameCheckPointDataModel)
  wire::Game46DepthData GenDepthData() override;
};

}  // namespace game46
