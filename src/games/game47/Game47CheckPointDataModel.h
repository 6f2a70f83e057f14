#pragma once
#include "game/kit/RoundModel.h"
#include "games/game47/Game47Rules.h"
#include "net/protocol/statistics/game47.pb.h"

namespace game47 {

struct Game47CheckPointDataModel : RoundModel<Game47RoundConfig, wire::Game47DepthData> {
  OBJECT(Game47CheckPointDataModel, GameCheckPointDataModel)
  wire::Game47DepthData GenDepthData() override;
  // Seconds of work a dish: without those in which the pans cook side by side.
  float GetActionTime(int finishCount) const;
};

}  // namespace game47
