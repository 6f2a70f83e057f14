/*
 * Ties the rounds of Game3RoundConfig to the depth record whose total, rate and efficiencies
 * GenDepthData works out.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game3/Game3Rules.h"
#include "net/protocol/statistics/game3.pb.h"

namespace game3 {

struct Game3CheckPointDataModel : RoundModel<Game3RoundConfig, wire::Game3DepthData> {
  OBJECT(Game3CheckPointDataModel, GameCheckPointDataModel)
  wire::Game3DepthData GenDepthData() override;
};

}  // namespace game3
