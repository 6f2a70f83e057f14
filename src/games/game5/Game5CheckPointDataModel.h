/*
 * Declares the statistics model that fills its record from the saved rounds when GenDepthData is
 * called.
 */
#pragma once
#include "game/kit/RoundModel.h"
#include "games/game5/Game5Rules.h"
#include "net/protocol/statistics/game5.pb.h"

namespace game5 {

struct Game5CheckPointDataModel : RoundModel<Game5RoundConfig, wire::Game5DepthData> {
  OBJECT(Game5CheckPointDataModel, GameCheckPointDataModel)
  wire::Game5DepthData GenDepthData() override;
};

}  // namespace game5
