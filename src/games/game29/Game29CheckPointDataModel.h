/*
 * Ties the rounds of Game29RoundConfig to the depth record that GenDepthData completes with its
 * quotients.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game29/Game29Rules.h"
#include "net/protocol/statistics/game29.pb.h"

namespace game29 {

struct Game29CheckPointDataModel : RoundModel<Game29RoundConfig, wire::Game29DepthData> {
  OBJECT(Game29CheckPointDataModel, GameCheckPointDataModel)
  wire::Game29DepthData GenDepthData() override;
};

}  // namespace game29
