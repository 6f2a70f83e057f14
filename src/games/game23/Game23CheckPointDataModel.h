/*
 * Ties the maze game's round rows to its statistics message and replaces how the totals and rates
 * are worked out.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game23/Game23Rules.h"
#include "net/protocol/statistics/game23.pb.h"

namespace game23 {

struct Game23CheckPointDataModel : RoundModel<Game23RoundConfig, wire::Game23DepthData> {
  OBJECT(Game23CheckPointDataModel, GameCheckPointDataModel)
  wire::Game23DepthData GenDepthData() override;
};

}  // namespace game23
