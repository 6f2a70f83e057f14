#pragma once
#include "game/ready/GameReadyInfoPnl.h"

// On the ready page of a game in the match: what the user has reached in it there.
class GameReadyMatchActivePnl : public GameReadyInfoPnl {
  COMPONENT(GameReadyMatchActivePnl, GameReadyInfoPnl)
 public:
  Ref<Text> MaxScoreText, PreviousScoreText;
  void OnWake() override;
  void RefreshData(GameReadyDataModel& model) override;
};
