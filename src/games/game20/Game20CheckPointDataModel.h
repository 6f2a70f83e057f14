/*
 * Declares the statistics of game20, which pair its round settings with a wire record and add
 * derived figures.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game20/Game20Rules.h"
#include "net/protocol/statistics/game20.pb.h"

namespace game20 {

struct Game20CheckPointDataModel : RoundModel<Game20RoundConfig, wire::Game20DepthData> {
  OBJECT(Game20CheckPointDataModel, GameCheckPointDataModel)
  wire::Game20DepthData GenDepthData() override;
};

}  // namespace game20
