#pragma once
#include <memory>

#include "game/play/ResultPage.h"
#include "game/settle/SettlePanel.h"
#include "ui/Node.h"

class PopUp;
class ChallengeCompleteSharePnl;
class ChallengeFailedSharePnl;
class DifficultUpGradeTips;
class ShareCard;
class SingleGameRootNode;

// The result of a play. The table of modes names the panel that it shows; closing it leaves the
// game. Another play takes it away once it has begun.
class GameSettleNode : public Node, public ResultPage {
  COMPONENT(GameSettleNode, Node)
 public:
  std::shared_ptr<const wire::Msg_S2C> settleMsg;  // none after a test game
  Optional<SingleGameRootNode> gamePage;
  Ref<SceneObject> PanelParent;
  Optional<SettlePanel> panel;
  // Windows that the panel may ask for.
  Ref<ChallengeFailedSharePnl> failedSharePanel;
  Ref<ChallengeCompleteSharePnl> completePanel;
  Ref<DifficultUpGradeTips> difficultUpGradeTips;
  Ref<ShareCard> shareCard;
  bool IsExitGamePage = true;
  // What there is to tell once the score has been read.
  std::vector<Ref<PopUp>> windows;

  // ---- Called by the root node
  bool Show(std::shared_ptr<const wire::Msg_S2C> reply) override;
  void ShowDepthData(const wire::ReportGameDepthData_S2C& data) override;

  void OpenSettelPnl();
  // What the user does next: whoever is quicker than the windows sees them first.
  void GoOn(Action next);
  // On the page that follows nobody would hear of the new badges.
  void LeaveAfterBadges(Action leave);
  void Close(bool isActiveClose = true) override;

 private:
  // One after the other, never one over the other; then the badges.
  Routine OpenWindows();
  Routine ShowBadges();
  Routine ShowBadgesBefore(Action leave);
  bool IsOnTop() const;
  Action next_;
  Routine leaving_;
};
