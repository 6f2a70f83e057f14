/*
 * Binds this game's round rows to their statistics message; GenDepthData fills in the rates over
 * all rounds.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game45/Game45Rules.h"
#include "net/protocol/statistics/game45.pb.h"

namespace game45 {

struct Game45CheckPointDataModel : RoundModel<Game45RoundConfig, wire::Game45DepthData> {
  OBJECT(Game45CheckPointDataModel, GameCheckPointDataModel)
  wire::Game45DepthData GenDepthData() override;
};

}  // namespace game45
