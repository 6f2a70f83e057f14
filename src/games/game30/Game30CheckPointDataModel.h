/*
 * Ties the round's row to its statistics message and overrides GenDepthData so that rates join the
 * counts.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game30/Game30Rules.h"
#include "net/protocol/statistics/game30.pb.h"

namespace game30 {

struct Game30CheckPointDataModel : RoundModel<Game30RoundConfig, wire::Game30DepthData> {
  OBJECT(Game30CheckPointDataModel, GameCheckPointDataModel)
  wire::Game30DepthData GenDepthData() override;
};

}  // namespace game30
