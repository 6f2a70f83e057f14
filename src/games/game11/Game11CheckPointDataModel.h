/*
 * Binds the round's row and its statistics record together, so that the shared model can sum them
 * for GenDepthData.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game11/Game11Rules.h"
#include "net/protocol/statistics/game11.pb.h"

namespace game11 {

struct Game11CheckPointDataModel : RoundModel<Game11RoundConfig, wire::Game11DepthData> {
  OBJECT(Game11CheckPointDataModel, GameCheckPointDataModel)
  wire::Game11DepthData GenDepthData() override;
};

}  // namespace game11
