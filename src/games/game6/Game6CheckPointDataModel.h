#pragma once
#include "game/kit/RoundModel.h"
#include "games/game6/Game6Rules.h"
#include "net/protocol/statistics/game6.pb.h"

namespace game6 {

// Only rounds with a right answer are recorded.
struct Game6CheckPointDataModel : RoundModel<Game6RoundConfig, wire::Game6DepthData> {
  OBJECT(Game6CheckPointDataModel, GameCheckPointDataModel)
  wire::Game6DepthData GenDepthData() override;
};

}  // namespace game6
