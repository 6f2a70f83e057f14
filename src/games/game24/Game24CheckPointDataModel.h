/*
 * Pairs the rounds' rows with their statistics message, and overrides how the sum becomes the
 * final record.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game24/Game24Rules.h"
#include "net/protocol/statistics/game24.pb.h"

namespace game24 {

struct Game24CheckPointDataModel : RoundModel<Game24RoundConfig, wire::Game24DepthData> {
  OBJECT(Game24CheckPointDataModel, GameCheckPointDataModel)
  wire::Game24DepthData GenDepthData() override;
};

}  // namespace game24
