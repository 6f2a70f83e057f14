#include "content/match/GameReadyMatchActivePnl.h"

EXPOSE(GameReadyMatchActivePnl, MaxScoreText, PreviousScoreText)

void GameReadyMatchActivePnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  ShowScore(MaxScoreText, model.lastMaxScoreInBrainActive);
  ShowScore(PreviousScoreText, model.lastLevelInBrainActive);
}
