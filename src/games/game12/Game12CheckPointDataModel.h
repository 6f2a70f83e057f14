/*
 * Ties the round config of this game to its statistics message; only the final summing up is
 * overridden.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game12/Game12Rules.h"
#include "net/protocol/statistics/game12.pb.h"

namespace game12 {

struct Game12CheckPointDataModel : RoundModel<Game12RoundConfig, wire::Game12DepthData> {
  OBJECT(Game12CheckPointDataModel, GameCheckPointDataModel)
  wire::Game12DepthData GenDepthData() override;
};

}  // namespace game12
