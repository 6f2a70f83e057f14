#include "content/match/GameReadyMatchActivePnl.h"

#include "game/play/SingleGameManager.h"
#include "game/teaching/GameTeachingNode.h"
#include "net/CommonOperateResultManager.h"
#include "net/protocol/games.pb.h"
#include "ui/NodeManager.h"

EXPOSE(GameReadyMatchActivePnl, MaxScoreText, PreviousScoreText)

// The match may have closed while the page was open. The user has been told, and the page of the
// match below shows what there is instead. Who restarts a running play goes on with it.
void GameReadyMatchActivePnl::OnWake() {
  ListenResult<wire::RequestStartGame_C2S>(this, [this](const wire::CommonResult_S2C& result) {
    if (result.code() != wire::ERROR_ACTIVE_GAME_ERROR || SingleGameManager::Instance().IsPlaying())
      return;
    NodeManager::CloseNode<GameTeachingNode>();
    readyNode->Close();
  });
}

void GameReadyMatchActivePnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  ShowScore(MaxScoreText, model.lastMaxScoreInBrainActive);
  ShowScore(PreviousScoreText, model.lastLevelInBrainActive);
}
