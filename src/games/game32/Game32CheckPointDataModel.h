/*
 * Ties the round rows of game32 to its statistics message, which GenDepthData fills at the end.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game32/Game32Rules.h"
#include "net/protocol/statistics/game32.pb.h"

namespace game32 {

struct Game32CheckPointDataModel : RoundModel<Game32RoundConfig, wire::Game32DepthData> {
  OBJECT(Game32CheckPointDataModel, GameCheckPointDataModel)
  wire::Game32DepthData GenDepthData() override;
};

}  // namespace game32
