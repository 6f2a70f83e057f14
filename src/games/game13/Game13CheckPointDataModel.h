/*
 * Ties the round config of this game to its statistics message; only the final summing up is
 * overridden.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game13/Game13Rules.h"
#include "net/protocol/statistics/game13.pb.h"

namespace game13 {

struct Game13CheckPointDataModel : RoundModel<Game13RoundConfig, wire::Game13DepthData> {
  OBJECT(Game13CheckPointDataModel, GameCheckPointDataModel)
  wire::Game13DepthData GenDepthData() override;
};

}  // namespace game13
