/*
 * Ties this game's round rows to its record type, so that GenDepthData can work on their sum.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game40/Game40Rules.h"
#include "net/protocol/statistics/game40.pb.h"

namespace game40 {

struct Game40CheckPointDataModel : RoundModel<Game40RoundConfig, wire::Game40DepthData> {
  OBJECT(Game40CheckPointDataModel, GameCheckPointDataModel)
  wire::Game40DepthData GenDepthData() override;
};

}  // namespace game40
