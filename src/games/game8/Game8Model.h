/*
 * Ties the round's row and its statistics message together and adds the rates.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game8/Game8Rules.h"
#include "net/protocol/statistics/game8.pb.h"

namespace game8 {

struct Game8Model : RoundModel<Game8RoundConfig, wire::Game8DepthData> {
  OBJECT(Game8Model, GameCheckPointDataModel)
  wire::Game8DepthData GenDepthData() override;
};

}  // namespace game8
