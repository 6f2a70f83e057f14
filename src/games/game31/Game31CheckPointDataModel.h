/*
 * Ties the round rows of game31 to its statistics message, which GenDepthData fills at the end.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game31/Game31Rules.h"
#include "net/protocol/statistics/game31.pb.h"

namespace game31 {

struct Game31CheckPointDataModel : RoundModel<Game31RoundConfig, wire::Game31DepthData> {
  OBJECT(Game31CheckPointDataModel, GameCheckPointDataModel)
  wire::Game31DepthData GenDepthData() override;
};

}  // namespace game31
