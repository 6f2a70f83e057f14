#pragma once
#include "game/kit/RoundModel.h"
#include "games/game33/Game33Rules.h"
#include "net/protocol/statistics/game33.pb.h"

namespace game33 {

struct Game33CheckPointDataModel : RoundModel<Game33RoundConfig, wire::Game33DepthData> {
  OBJECT(Game33CheckPointDataModel, GameCheckPointDataModel)
  wire::Game33DepthData GenDepthData() override;

  // An endless level changes while a page lies there. That one still counts for the old level; the
  // new one begins with the next page.
  void RefreshRoundData(GameRoundConfig* roundConfig) override;
  void TurnPage();

 private:
  bool isPageKept_ = false, isLevelNew_ = false;
};

}  // namespace game33
