/*
 * Declares the statistics of game7, which collect data by round and are condensed in GenDepthData.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game7/Game7Rules.h"
#include "net/protocol/statistics/game7.pb.h"

namespace game7 {

struct Game7CheckPointDataModel : RoundModel<Game7RoundConfig, wire::Game7DepthData> {
  OBJECT(Game7CheckPointDataModel, GameCheckPointDataModel)
  wire::Game7DepthData GenDepthData() override;
};

}  // namespace game7
