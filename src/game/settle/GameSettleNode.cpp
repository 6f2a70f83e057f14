/*
 * Loads the panel for a finished play, then runs one routine that shows windows and badges over it
 * in turn. `Show` stores the message, and `OpenSettelPnl` makes the panel and starts
 * `OpenWindows`. Leaving and playing again pass through `GoOn`, which keeps the action in `next_`
 * while windows are still to come. A close by the user also lets pending badges go first, and the
 * game ends with the node only if `IsExitGamePage` is set.
 */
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
  // No panel could be made: the node closes without ending the game, and the caller is told so by
  // false.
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
  // The common panel stands in only for a message with a settled result; otherwise `panel` stays
  // empty and `Show` gives up.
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

// People to play with come only after a result that had nothing else to tell.
Routine GameSettleNode::OpenWindows() {
  constexpr float kScoreHasRolled = 0.3f + TextUtils::RollTime, kRead = 1.2f, kBadges = 3;
  const double rolled = Clock::RealTime() + kScoreHasRolled;
  // Asked now, because the list has been cleared by the time the answer is needed.
  const bool tells = !windows.empty();
  co_await Until([this, rolled] { return next_ || Clock::RealTime() >= rolled + kRead; });
  co_await Until([this] { return IsOnTop(); });  // somebody may be sharing the result
  for (const Ref<PopUp>& window : windows) {
    window->Open();
    co_await Until([this, &window] { return !window->IsActive() && IsOnTop(); });
  }
  // Has to come before `next()`: a `Close` that was put off would find windows in the list and put
  // itself off again.
  windows.clear();
  if (const Action next = std::exchange(next_, nullptr)) next();
  co_await Until([this, rolled] { return Clock::RealTime() >= rolled + kBadges && IsOnTop(); });
  const auto& badges = BadgeManager::Instance().badgeList;
  if (!tells && badges.empty() && !leaving_.IsRunning() &&
      !SingleGameManager::Instance().IsPlayAwaited())
    FriendManager::Instance().ShowFriendRecommend();
  while (true) {
    // Badges may also arrive later, so the routine goes on watching for them.
    co_await Until([this, &badges] { return !badges.empty() && IsOnTop(); });
    co_await ShowBadges();
  }
}

// Without windows the action runs at once. Otherwise it is kept until they have closed, and a
// later call replaces an earlier one.
void GameSettleNode::GoOn(Action next) {
  if (windows.empty()) return next();
  next_ = std::move(next);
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

void GameSettleNode::LeaveAfterBadges(Action leave) {
  // While badges are still being shown, further calls are dropped, so only the first action runs.
  if (!leaving_.IsRunning()) leaving_ = Start(ShowBadgesBefore(std::move(leave)));
}

Routine GameSettleNode::ShowBadgesBefore(Action leave) {
  while (BadgeManager::Instance().MayShow()) co_await ShowBadges();
  leave();
}

bool GameSettleNode::IsOnTop() const { return NodeManager::GetLastNode() == this; }

void GameSettleNode::ShowDepthData(const wire::ReportGameDepthData_S2C& data) {
  if (panel) panel->SetAllDeepLine(data);
}

void GameSettleNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (IsClosing()) return;
  if (isActiveClose) SingleGameManager::Instance().WithdrawPlay();
  // A close by the user can be put off twice, first for the windows and then for the badges. Each
  // time the bound `Close()` comes back here and gets one check further.
  if (isActiveClose && !windows.empty()) return GoOn(Bind(this, [this] { Close(); }));
  if (isActiveClose && BadgeManager::Instance().MayShow())
    return LeaveAfterBadges(Bind(this, [this] { Close(); }));
  Node::Close(isActiveClose);
  if (IsExitGamePage) SingleGameManager::Instance().GameExit(false);
}
