#pragma once
#include "game/kit/RoundModel.h"
#include "games/game10/Game10Rules.h"
#include "net/protocol/statistics/game10.pb.h"

namespace game10 {

// A round's record has one entry in each of its lists, once the first parasol is about to open.
struct Game10CheckPointDataModel : RoundModel<Game10RoundConfig, wire::Game10DepthData> {
  OBJECT(Game10CheckPointDataModel, GameCheckPointDataModel)
  wire::Game10DepthData GenDepthData() override;
};

}  // namespace game10
