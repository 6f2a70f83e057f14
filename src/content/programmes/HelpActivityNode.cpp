#include "content/programmes/HelpActivityNode.h"

#include "content/invite/UserLink.h"
#include "engine/controls/ScrollView.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "foundation/NetWorkConfigUtils.h"
#include "game/teaching/NewGuideManager.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(HelpActivityNode, exprienceBtn, ExprienceBtnClick)
EXPOSE(HelpActivityTipPanl, closeBtn, detailBtn)

void HelpActivityNode::Init() {
  Node::Init();
  PointerListener::Get(exprienceBtn)->onClick.Add(this, &HelpActivityNode::ExprienceBtnClick);
}

void HelpActivityNode::ExprienceBtnClick() {
  ShareNode::OpenSharePanelForUrl("ShareHelpActivityNode", "464500110",
                                  UserLink(NetWorkConfigUtils::HelpActiveUrl()), "464500120");
}

void HelpActivityTipPanl::OnWake() {
  PointerListener::Get(closeBtn)->onClick.Add(this, [this] {
    Preferences::SetInt(ConstantUtils::isShowHelpActivity, 1);  // also when half of it was seen
    Host().SetActive(false);
  });
  PointerListener::Get(detailBtn)->onClick.Add(
      this, [] { NodeManager::OpenFloatNode<HelpActivityNode>(); });
}

// Among the games it may lie below the edge, and whoever doesn't scroll down hasn't seen it; nor
// has a newcomer whose first walk covers the page.
void HelpActivityTipPanl::OnFrame() {
  if (NewGuideManager::Instance().SearchIsFinishGuide() != wire::GUID_FINISH_GUID) return;
  const auto* list = Host().GetAbove<ScrollView>();
  if (list && !list->Host().WorldRect().Contains(Host().WorldRect().Center())) return;
  Preferences::SetInt(ConstantUtils::isShowHelpActivity, 1);
  SetEnabled(false);
}
