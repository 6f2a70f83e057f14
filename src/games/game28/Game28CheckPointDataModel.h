/*
 * Ties the settings of a round to the depth data that the game records, and sums these up in
 * GenDepthData.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game28/Game28Rules.h"
#include "net/protocol/statistics/game28.pb.h"

namespace game28 {

struct Game28CheckPointDataModel : RoundModel<Game28RoundConfig, wire::Game28DepthData> {
  OBJECT(Game28CheckPointDataModel, GameCheckPointDataModel)
  wire::Game28DepthData GenDepthData() override;
};

}  // namespace game28
