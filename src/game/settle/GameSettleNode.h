#pragma once
#include <memory>
#include <string>

#include "ui/Node.h"

class SingleGameRootNode;

namespace wire {
class Msg_S2C;
class ReportGameDepthData_S2C;
}  // namespace wire

// The result of a play. The table of modes names the panel that it shows; closing it leaves the
// game, unless the panel has started another play.
class GameSettleNode : public Node {
  COMPONENT(GameSettleNode, Node)
 public:
  std::shared_ptr<const wire::Msg_S2C> settleMsg;  // none after a test game
  Ref<SingleGameRootNode> gamePage;
  Ref<SceneObject> PanelParent;
  bool IsExitGamePage = true;

  // ---- Called by the root node
  // Null when the panel can't be opened.
  static GameSettleNode* OpenSettle(std::shared_ptr<const wire::Msg_S2C> msg);
  // The statistics have come back; they may come before the panel has arrived.
  void ShowDepthData(const wire::ReportGameDepthData_S2C& data);

  void OpenSettelPnl();
  void Close(bool isActiveClose = true) override;
};
