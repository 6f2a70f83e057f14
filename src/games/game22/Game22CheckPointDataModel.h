/*
 * Ties the round's configuration to its record and replaces how the summary is made from the sums.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game22/Game22Rules.h"
#include "net/protocol/statistics/game22.pb.h"

namespace game22 {

struct Game22CheckPointDataModel : RoundModel<Game22RoundConfig, wire::Game22DepthData> {
  OBJECT(Game22CheckPointDataModel, GameCheckPointDataModel)
  wire::Game22DepthData GenDepthData() override;
};

}  // namespace game22
