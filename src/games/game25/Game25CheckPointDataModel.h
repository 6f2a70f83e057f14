/*
 * Ties the round's configuration to its statistics message, and overrides GenDepthData to add
 * rates to the sums.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game25/Game25Rules.h"
#include "net/protocol/statistics/game25.pb.h"

namespace game25 {

struct Game25CheckPointDataModel : RoundModel<Game25RoundConfig, wire::Game25DepthData> {
  OBJECT(Game25CheckPointDataModel, GameCheckPointDataModel)
  wire::Game25DepthData GenDepthData() override;
};

}  // namespace game25
