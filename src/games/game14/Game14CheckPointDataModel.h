/*
 * Ties the settings of a round to its statistics record, and replaces how the final figures are
 * made.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game14/Game14Rules.h"
#include "net/protocol/statistics/game14.pb.h"

namespace game14 {

struct Game14CheckPointDataModel : RoundModel<Game14RoundConfig, wire::Game14DepthData> {
  OBJECT(Game14CheckPointDataModel, GameCheckPointDataModel)
  wire::Game14DepthData GenDepthData() override;
};

}  // namespace game14
