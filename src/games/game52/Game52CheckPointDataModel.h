#pragma once
#include "game/kit/RoundModel.h"
#include "games/game52/Game52Rules.h"
#include "net/protocol/statistics/game52.pb.h"

namespace game52 {

struct Game52CheckPointDataModel : RoundModel<Game52RoundConfig, wire::Game52DepthData> {
  OBJECT(Game52CheckPointDataModel, GameCheckPointDataModel)
  wire::Game52DepthData GenDepthData() override;
};

}  // namespace game52
