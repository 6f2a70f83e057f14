#pragma once
#include "game/kit/RoundModel.h"
#include "games/game48/Game48Rules.h"
#include "net/protocol/statistics/game48.pb.h"

namespace game48 {

struct Game48CheckPointDataModel : RoundModel<Game48RoundConfig, wire::Game48DepthData> {
  OBJECT(Game48CheckPointDataModel, GameCheckPointDataModel)
  // Of all rounds so far; the options are the last round's.
  int probleNum = 0, chooseCount = 0, peopleNum = 0;

  void RefreshRoundData(GameRoundConfig* roundConfig) override;
  wire::Game48DepthData GenDepthData() override;
};

}  // namespace game48
