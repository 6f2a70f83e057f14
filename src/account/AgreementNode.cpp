/*
 * Opens a floating page and fills its title and body from two text ids; if no page opens, nothing
 * happens.
 */
#include "account/AgreementNode.h"

#include "ui/NodeManager.h"

EXPOSE(AgreementNode, title, agreementContentTxt, ShowAgreement)

void AgreementNode::ShowAgreement(std::string_view title, std::string_view contentId) {
  HOTFIX_STATIC(title, contentId);
  auto* node = NodeManager::OpenFloatNode<AgreementNode>();
  if (!node) return;
  node->title->SetTextId(title);
  node->agreementContentTxt->SetTextId(contentId);
}
