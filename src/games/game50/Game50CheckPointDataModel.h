#pragma once
#include "game/kit/RoundModel.h"
#include "games/game50/Game50Rules.h"
#include "net/protocol/statistics/game50.pb.h"

namespace game50 {

// The rounds' records say how large and how hard their stacks were, once they are solved.
struct Game50CheckPointDataModel : RoundModel<Game50RoundConfig, wire::Game50DepthData> {
  OBJECT(Game50CheckPointDataModel, GameCheckPointDataModel)
  int chooseNum = 0;  // touched tiles
  wire::Game50DepthData GenDepthData() override;
};

}  // namespace game50
