/*
 * Joins the row type and the wire record of this game, so that GenDepthData() can report on them.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game2/Game2Rules.h"
#include "net/protocol/statistics/game2.pb.h"

namespace game2 {

struct Game2CheckPointDataModel : RoundModel<Game2RoundConfig, wire::Game2DepthData> {
  OBJECT(Game2CheckPointDataModel, GameCheckPointDataModel)
  wire::Game2DepthData GenDepthData() override;
};

}  // namespace game2
