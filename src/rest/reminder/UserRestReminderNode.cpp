/*
 * Opens a floating page with the reminder to rest, puts the hours into its text and closes it on
 * the confirm button.
 */
#include "rest/reminder/UserRestReminderNode.h"

#include "foundation/MultilingualManager.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(UserRestReminderNode, describe, confirmBtn, OpenNode)

void UserRestReminderNode::OpenNode(int minutes) {
  HOTFIX_STATIC(minutes);
  constexpr int kHour = 60;
  // Whole hours only: 150 minutes read as 2, and less than 60 as 0.
  if (auto* node = NodeManager::OpenFloatNode<UserRestReminderNode>())
    node->describe->SetText(MultilingualManager::Format("463200020", minutes / kHour));
}

void UserRestReminderNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(confirmBtn)->onClick.Add(this, [this] { Close(); });
}
