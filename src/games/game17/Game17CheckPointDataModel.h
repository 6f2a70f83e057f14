/*
 * Joins this game's round rows and its depth statistics in one round model that works out the
 * statistics itself.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game17/Game17Rules.h"
#include "net/protocol/statistics/game17.pb.h"

namespace game17 {

struct Game17CheckPointDataModel : RoundModel<Game17RoundConfig, wire::Game17DepthData> {
  OBJECT(Game17CheckPointDataModel, GameCheckPointDataModel)
  wire::Game17DepthData GenDepthData() override;
};

}  // namespace game17
