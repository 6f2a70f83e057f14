#include "game/settle/GameSettleNode.h"

#include "game/SingleGameManager.h"
#include "game/SingleGameRootNode.h"
#include "game/settle/ShareCard.h"
#include "game/settle/ShareWindow.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "net/protocol/wrappers.pb.h"
#include "share/BadgeManager.h"
#include "ui/NodeManager.h"

EXPOSE(GameSettleNode, gamePage, PanelParent, panel, failedSharePanel, completePanel,
       difficultUpGradeTips, shareCard, IsExitGamePage, OpenSettelPnl)

GameSettleNode* GameSettleNode::OpenSettle(std::shared_ptr<const wire::Msg_S2C> msg) {
  const SingleGameManager& games = SingleGameManager::Instance();
  if (!games.currentGame) return nullptr;
  auto* node = NodeManager::OpenFloatNode<GameSettleNode>();
  if (!node) return nullptr;
  node->settleMsg = std::move(msg);
  if (node->panel) return node;
  node->gamePage = games.singleGameRootNode;
  node->OpenSettelPnl();
  if (node->panel) return node;
  node->IsExitGamePage = false;
  node->Close(false);
  return nullptr;
}

void GameSettleNode::OpenSettelPnl() {
  HOTFIX();
  const auto load = [this](const char* name) {
    return BundleManager::Instance().GetGameObject(name, "Settle", PanelParent.Get());
  };
  SceneObject* made = load(ModeRow(gamePage->Common().gameMode).settlePanel);
  // A feature that isn't there yet leaves its plays to the common panel.
  if (!made && settleMsg && settleMsg->has_settle_s2c()) made = load("ChallengePnl");
  if (!made) return;
  made->SetFirst();
  panel = made->Get<SettlePanel>();
  if (!panel) return;
  panel->gameSettleNode = this;
  if (settleMsg && settleMsg->has_settle_s2c())
    gamePage->gameTop->baseOption->RefreshTimer(
        static_cast<float>(settleMsg->settle_s2c().remaining_time()));
  panel->OpenSettle(settleMsg.get());
  (void)Start(ShowBadges());
}

// What was earned comes when the result has been seen.
Routine GameSettleNode::ShowBadges() {
  constexpr float kSeen = 2;
  co_await RealSeconds(kSeen);
  BadgeManager::Instance().ShowBradgeTip();
}

void GameSettleNode::ShowDepthData(const wire::ReportGameDepthData_S2C& data) {
  if (panel) panel->SetAllDeepLine(data);
}

void GameSettleNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (IsClosing()) return;
  Node::Close(isActiveClose);
  if (IsExitGamePage) SingleGameManager::Instance().GameExit(false);
}
