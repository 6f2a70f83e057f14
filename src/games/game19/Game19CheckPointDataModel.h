/*
 * Joins the row type and the wire record of this game, so that GenDepthData() can report on both.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game19/Game19Rules.h"
#include "net/protocol/statistics/game19.pb.h"

namespace game19 {

struct Game19CheckPointDataModel : RoundModel<Game19RoundConfig, wire::Game19DepthData> {
  OBJECT(Game19CheckPointDataModel, GameCheckPointDataModel)
  wire::Game19DepthData GenDepthData() override;
};

}  // namespace game19
