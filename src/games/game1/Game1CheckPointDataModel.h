/*
 * Ties the round rows of this game to its statistics message, and overrides how that message is
 * filled.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game1/Game1Rules.h"
#include "net/protocol/statistics/game1.pb.h"

namespace game1 {

struct Game1CheckPointDataModel : RoundModel<Game1RoundConfig, wire::Game1DepthData> {
  OBJECT(Game1CheckPointDataModel, GameCheckPointDataModel)
  wire::Game1DepthData GenDepthData() override;
};

}  // namespace game1
