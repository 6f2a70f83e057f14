/*
 * Ties the round configuration to its statistics message and overrides how the data of a game is
 * put together.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game4/Game4Rules.h"
#include "net/protocol/statistics/game4.pb.h"

namespace game4 {

struct Game4CheckPointDataModel : RoundModel<Game4RoundConfig, wire::Game4DepthData> {
  OBJECT(Game4CheckPointDataModel, GameCheckPointDataModel)
  wire::Game4DepthData GenDepthData() override;
};

}  // namespace game4
