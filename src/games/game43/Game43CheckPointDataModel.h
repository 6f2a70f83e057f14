/*
 * Ties the game's round rows to its counted data, so that a checkpoint can report rates derived
 * from them.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game43/Game43Rules.h"
#include "net/protocol/statistics/game43.pb.h"

namespace game43 {

struct Game43CheckPointDataModel : RoundModel<Game43RoundConfig, wire::Game43DepthData> {
  OBJECT(Game43CheckPointDataModel, GameCheckPointDataModel)
  wire::Game43DepthData GenDepthData() override;
};

}  // namespace game43
