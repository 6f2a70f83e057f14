/*
 * Declares the statistics of game21, which pair its round settings with a wire record and add
 * derived rates.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game21/Game21Rules.h"
#include "net/protocol/statistics/game21.pb.h"

namespace game21 {

struct Game21CheckPointDataModel : RoundModel<Game21RoundConfig, wire::Game21DepthData> {
  OBJECT(Game21CheckPointDataModel, GameCheckPointDataModel)
  wire::Game21DepthData GenDepthData() override;
};

}  // namespace game21
