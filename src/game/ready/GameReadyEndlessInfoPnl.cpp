/*
 * Asks the server for the game in the other mode when the endless tab changes, and shows from the
 * model either the play data or the condition that unlocks it.
 */
#include "game/ready/GameReadyEndlessInfoPnl.h"

#include "foundation/MultilingualManager.h"
#include "share/RuntimeTool.h"

EXPOSE(GameReadyEndlessInfoPnl, tabChallenge, tabEndless, maxScoreTxt, lastDifficultTxt,
       unlockConditionTxt, gameData, noUnlock, ChangeMode)

void GameReadyEndlessInfoPnl::OnStart() {
  HOTFIX();
  // One tab is enough to listen to, as its value tells both directions.
  tabEndless->onChanged.Add(this, &GameReadyEndlessInfoPnl::ChangeMode);
}

void GameReadyEndlessInfoPnl::ChangeMode(bool isEndless) {
  HOTFIX(isEndless);
  RuntimeTool::RecordTrack(isEndless ? "GameReadySingleInfoPnl" : "GameReadyEndlessInfoPnl");
  const GameReadyDataModel& model = *GameReadyNode::gameReadyDataModel;
  // This also writes the new mode into the shared model, so the page's later requests keep to it.
  readyNode->SendGetGameDetail(isEndless ? wire::UN_LIMIT : wire::CHALLENGE, wire::GAME_TYPE_NORMAL,
                               model.gameId, model.trainId);
}

void GameReadyEndlessInfoPnl::RefreshData(GameReadyDataModel& model) {
  HOTFIX(model);
  ShowScore(maxScoreTxt, model.historyMaxScore);
  lastDifficultTxt->SetTextId(model.lastTimeUnLimitDifficult);
  unlockConditionTxt->SetText(
      MultilingualManager::Format("700100171", model.unLimitUnlockCondition));
  gameData->SetActive(model.unLimitUnlock);
  noUnlock->SetActive(!model.unLimitUnlock);
}
