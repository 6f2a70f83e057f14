#include "game/settle/GameSettleNode.h"

#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/settle/ShareCard.h"
#include "game/settle/ShareWindow.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "net/protocol/wrappers.pb.h"
#include "share/BadgeManager.h"
#include "share/FriendManager.h"
#include "ui/NodeManager.h"
#include "ui/PopUp.h"
#include "ui/TextUtils.h"

EXPOSE(GameSettleNode, gamePage, PanelParent, panel, failedSharePanel, completePanel,
       difficultUpGradeTips, shareCard, IsExitGamePage, OpenSettelPnl)

bool GameSettleNode::Show(std::shared_ptr<const wire::Msg_S2C> reply) {
  settleMsg = std::move(reply);
  if (panel) return true;
  gamePage = SingleGameManager::Instance().singleGameRootNode;
  OpenSettelPnl();
  if (panel) return true;
  IsExitGamePage = false;
  Close(false);
  return false;
}

void GameSettleNode::OpenSettelPnl() {
  HOTFIX();
  const auto load = [this](std::string_view name) {
    return BundleManager::Instance().GetGameObject(name, "Settle", PanelParent.Get());
  };
  constexpr std::string_view kCommon = "ChallengePnl";
  const std::string_view own = ModeRow(gamePage->Common().gameMode).settlePanel;
  // A feature that this build lacks leaves its plays to the common panel.
  SceneObject* made = own == kCommon || TypeInfo::ByName(own) ? load(own) : nullptr;
  if (!made && settleMsg && settleMsg->has_settle_s2c()) made = load(kCommon);
  if (!made) return;
  made->SetFirst();
  panel = made->Get<SettlePanel>();
  if (!panel) return;
  panel->gameSettleNode = this;
  if (settleMsg && settleMsg->has_settle_s2c())
    gamePage->gameTop->ShowReportedTime(
        static_cast<float>(settleMsg->settle_s2c().remaining_time()));
  panel->OpenSettle(settleMsg.get());
  (void)Start(OpenWindows());
}

// People to play with come only after a result with which nothing was won.
Routine GameSettleNode::OpenWindows() {
  constexpr float kScoreHasRolled = 0.3f + TextUtils::RollTime, kSeen = 3;
  co_await RealSeconds(kScoreHasRolled + kSeen);
  co_await Until([this] { return IsOnTop(); });  // somebody may be sharing the result
  const auto& badges = BadgeManager::Instance().badgeList;
  const bool isAnythingWon = !won.empty() || !badges.empty();
  co_await OpenEach(won);
  if (!badges.empty()) co_await ShowBadges();
  co_await OpenEach(offered);
  if (!isAnythingWon && offered.empty()) FriendManager::Instance().ShowFriendRecommend();
  while (true) {
    co_await Until([this, &badges] { return !badges.empty() && IsOnTop(); });
    co_await ShowBadges();
  }
}

Routine GameSettleNode::OpenEach(std::vector<Ref<PopUp>> windows) {
  for (const Ref<PopUp>& window : windows) {
    window->Open();
    co_await Until([this, &window] { return !window->IsActive() && IsOnTop(); });
  }
}

// Each one opens the next when it closes.
Routine GameSettleNode::ShowBadges() {
  BadgeManager& badges = BadgeManager::Instance();
  while (!badges.badgeList.empty()) {
    badges.ShowBradgeTip();
    co_await RealSeconds(1);
    co_await Until([this] { return IsOnTop(); });
  }
}

bool GameSettleNode::IsOnTop() const { return NodeManager::GetLastNode() == this; }

void GameSettleNode::ShowDepthData(const wire::ReportGameDepthData_S2C& data) {
  if (panel) panel->SetAllDeepLine(data);
}

void GameSettleNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (IsClosing()) return;
  Node::Close(isActiveClose);
  if (IsExitGamePage) SingleGameManager::Instance().GameExit(false);
}
