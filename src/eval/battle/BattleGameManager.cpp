#include "eval/battle/BattleGameManager.h"

#include "eval/battle/BattleGamePageBase.h"
#include "eval/battle/BattleMatchingNode.h"
#include "net/MessageProcessor.h"
#include "ui/PageManager.h"

EXPOSE(BattleGameManager, Instance, IsPlaying)

bool BattleGameManager::IsPlaying() {
  const auto* page = dynamic_cast<BattleGamePageBase*>(PageManager::Instance().currentPage.Get());
  return page && page->gameRunning;
}

void BattleGameManager::OnWake() {
  Listen<wire::BattleGameStartLoad_S2C>(
      this, [this](const wire::BattleGameStartLoad_S2C*) { LoadBattleGame(); });
}

// Whoever has left meanwhile stays where they are; the server knows of it.
void BattleGameManager::LoadBattleGame() {
  if (!NodeManager::GetNode<BattleMatchingNode>()) return;
  PageManager::Instance().OpenPage("BattleGame/BattleGame" +
                                   std::to_string(battleGameModel.gameId) + "Page");
}
