#include "content/match/GameReadyMatchActivePnl.h"

EXPOSE(GameReadyMatchActivePnl, MaxScoreText, PreviousScoreText)

void GameReadyMatchActivePnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  ShowScore(MaxScoreText, model.lastMaxScoreInBrainActive);
  PreviousScoreText->SetText(std::to_string(model.lastLevelInBrainActive));
}
