/*
 * A small page that offers a ticket for sharing the match. The caller says whether the user has
 * shared already, which turns the button off, and whether today's game is over, which changes the
 * line of text. Share opens the share panel and closes this page.
 */
#include "content/match/MatchGetMoreChanceTipNode.h"

#include "foundation/ConstantUtils.h"
#include "net/MessageProcessor.h"
#include "net/protocol/content.pb.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(MatchGetMoreChanceTipNode, toShareBtn, shareTxt, lineTxt, OpenGetMorChanceNode, Share)

void MatchGetMoreChanceTipNode::OpenGetMorChanceNode(bool finishShare, bool isOver) {
  HOTFIX_STATIC(finishShare, isOver);
  auto* node = NodeManager::OpenFloatNode<MatchGetMoreChanceTipNode>();
  if (!node) return;
  // Set at each opening, so the text of an earlier one can't remain.
  node->lineTxt->SetTextId(isOver ? "match.chance.next" : "match.chance.line");
  node->ShowShared(finishShare);
}

void MatchGetMoreChanceTipNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(toShareBtn)->onClick.Add(this, &MatchGetMoreChanceTipNode::Share);
}

void MatchGetMoreChanceTipNode::ShowShared(bool isShared) {
  toShareBtn->SetInteractable(!isShared);
  shareTxt->SetTextId(isShared ? "200200285" : "200200280");
}

// The ticket comes by itself once it was shared.
void MatchGetMoreChanceTipNode::Share() {
  HOTFIX();
  // The page closes without waiting for how the sharing ends.
  ShareNode::OpenSharePanelForUrl("ShareMatchGetMoreChanceTipNode", "match.share",
                                  ConstantUtils::WebAdd(), "450200082");
  Close();
}
