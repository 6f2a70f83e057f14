/*
 * Ties this game's round settings and statistics record to the shared round model, replacing only
 * how the closing figures are derived.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game36/Game36Rules.h"
#include "net/protocol/statistics/game36.pb.h"

namespace game36 {

struct Game36CheckPointDataModel : RoundModel<Game36RoundConfig, wire::Game36DepthData> {
  OBJECT(Game36CheckPointDataModel, GameCheckPointDataModel)
  wire::Game36DepthData GenDepthData() override;
};

}  // namespace game36
