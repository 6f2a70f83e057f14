#pragma once
#include "engine/controls/Toggle.h"
#include "game/ready/GameReadyInfoPnl.h"

// Two tabs that turn the page from challenges to the endless play and back, with what opens that.
// The page doesn't offer it by itself.
class GameReadyEndlessInfoPnl : public GameReadyInfoPnl {
  COMPONENT(GameReadyEndlessInfoPnl, GameReadyInfoPnl)
 public:
  Ref<Toggle> tabChallenge, tabEndless;
  Ref<Text> maxScoreTxt, lastDifficultTxt, unlockConditionTxt;
  Ref<SceneObject> gameData, noUnlock;

  void OnStart() override;
  void RefreshData(GameReadyDataModel& model) override;
  void ChangeMode(bool isEndless);
};
