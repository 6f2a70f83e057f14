#include "reports/annual/AnnalsMessageTipNode.h"

#include "net/MessageProcessor.h"
#include "reports/annual/AnnalsReportNode.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/UIEvents.h"

EXPOSE(AnnalsMessageTipNode, confirmBtnClick)

namespace {
bool isAnnounced = false;

void TryToOpen() {
  if (!isAnnounced) return;
  const auto& isBusy = MessageProcessor::isUserBusy;
  const Node* top = NodeManager::GetLastNode(true);
  if ((isBusy && isBusy()) || !top || !top->IsMainPanel()) return;
  isAnnounced = false;
  NodeManager::OpenFloatNode<AnnalsMessageTipNode>();
}
}  // namespace

void AnnalsMessageTipNode::Connect() {
  Object* const app = &Stage::Lasting();
  isAnnounced = false;
  MessageProcessor::annualReport.Add(app, [] {
    isAnnounced = true;
    TryToOpen();
  });
  UIEvents::panelEntered.Add(app, [](Node&) { TryToOpen(); });
  UIEvents::panelOnTopAgain.Add(app, [](Node&) { TryToOpen(); });
  RuntimeTool::forgetUser.Add(app, [](bool) { isAnnounced = false; });
}

void AnnalsMessageTipNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(confirmBtnClick)->onClick.Add(this, [this] {
    NodeManager::OpenNode<AnnalsReportNode>();
    Close();
  });
}
