/*
 * Ties this game's round rows and statistics to the shared RoundModel, and overrides how the
 * summary is made.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game27/Game27Rules.h"
#include "net/protocol/statistics/game27.pb.h"

namespace game27 {

struct Game27CheckPointDataModel : RoundModel<Game27RoundConfig, wire::Game27DepthData> {
  OBJECT(Game27CheckPointDataModel, GameCheckPointDataModel)
  wire::Game27DepthData GenDepthData() override;
};

}  // namespace game27
