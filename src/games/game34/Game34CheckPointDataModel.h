/*
 * Ties this game's round config to its statistics record, and overrides how the record's rates are
 * worked out.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game34/Game34Rules.h"
#include "net/protocol/statistics/game34.pb.h"

namespace game34 {

struct Game34CheckPointDataModel : RoundModel<Game34RoundConfig, wire::Game34DepthData> {
  OBJECT(Game34CheckPointDataModel, GameCheckPointDataModel)
  wire::Game34DepthData GenDepthData() override;
};

}  // namespace game34
