/*
 * Joins this game's round rows and its depth statistics in one round model that works out the
 * statistics itself.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game16/Game16Rules.h"
#include "net/protocol/statistics/game16.pb.h"

namespace game16 {

struct Game16CheckPointDataModel : RoundModel<Game16RoundConfig, wire::Game16DepthData> {
  OBJECT(Game16CheckPointDataModel, GameCheckPointDataModel)
  wire::Game16DepthData GenDepthData() override;
};

}  // namespace game16
