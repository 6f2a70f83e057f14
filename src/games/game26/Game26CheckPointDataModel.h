/*
 * Ties the round rows of game26 to their statistics message and replaces how the depth data are
 * worked out.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game26/Game26Rules.h"
#include "net/protocol/statistics/game26.pb.h"

namespace game26 {

struct Game26CheckPointDataModel : RoundModel<Game26RoundConfig, wire::Game26DepthData> {
  OBJECT(Game26CheckPointDataModel, GameCheckPointDataModel)
  wire::Game26DepthData GenDepthData() override;
};

}  // namespace game26
