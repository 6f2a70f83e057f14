/*
 * Joins this game's round rows and its depth statistics in one round model that works out the
 * statistics itself.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game15/Game15Rules.h"
#include "net/protocol/statistics/game15.pb.h"

namespace game15 {

struct Game15CheckPointDataModel : RoundModel<Game15RoundConfig, wire::Game15DepthData> {
  OBJECT(Game15CheckPointDataModel, GameCheckPointDataModel)
  wire::Game15DepthData GenDepthData() override;
};

}  // namespace game15
