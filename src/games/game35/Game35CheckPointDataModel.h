/*
 * Ties this game's round settings and statistics record to the shared round model, replacing only
 * how the closing figures are derived.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game35/Game35Rules.h"
#include "net/protocol/statistics/game35.pb.h"

namespace game35 {

struct Game35CheckPointDataModel : RoundModel<Game35RoundConfig, wire::Game35DepthData> {
  OBJECT(Game35CheckPointDataModel, GameCheckPointDataModel)
  wire::Game35DepthData GenDepthData() override;
};

}  // namespace game35
