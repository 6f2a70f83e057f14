/*
 * Joins three toggles to their pages and keeps a red dot on tabs with something new. Init gives
 * each page the state of its toggle, and from then on the toggle's own event shows or hides it.
 * The dots are worked out from MessageMarks whenever that reports a change, so this node keeps no
 * counts of its own.
 */
#include "social/messages/SystemMessageNoticeNode.h"

#include "share/MessageMarks.h"
#include "social/chat/ChatContentPanl.h"
#include "social/messages/SystemMessagePanel.h"
#include "social/messages/SystemMessageSetupPanel.h"
#include "ui/PointerListener.h"

EXPOSE(SystemMessageNoticeNode, TabSystemMessage, TabFriendMessage, TabChatMessage, systemMark,
       friendMark, chatMark, systemPanel, FriendNoticePanel, ChatContentPanl, SetupBtn, SetupPanel)

void SystemMessageNoticeNode::Init() {
  HOTFIX();
  Node::Init();
  BindTab(TabSystemMessage, systemPanel->Host());
  BindTab(TabFriendMessage, FriendNoticePanel->Host());
  BindTab(TabChatMessage, ChatContentPanl->Host());
  PointerListener::Get(SetupBtn)->onClick.Add(this, [this] { SetupPanel->Open(); });
  MessageMarks::changed.Add(this, &SystemMessageNoticeNode::SetDefaultMarkStatus);
  SetDefaultMarkStatus();
}

void SystemMessageNoticeNode::BindTab(const Ref<Toggle>& tab, SceneObject& page) {
  // The event tells only of later changes, so the page first takes the state that the toggle has
  // now.
  page.SetActive(tab->IsOn());
  tab->onChanged.Add(this, [page = Ref<SceneObject>(&page)](bool isOn) { page->SetActive(isOn); });
}

// None on the tab that is looked at.
void SystemMessageNoticeNode::SetDefaultMarkStatus() {
  const auto show = [](SceneObject& mark, const Toggle& tab, MessageMarks::Group group) {
    mark.SetActive(!tab.IsOn() && MessageMarks::IsNew(group));
  };
  show(*systemMark, *TabSystemMessage, MessageMarks::Group::System);
  show(*friendMark, *TabFriendMessage, MessageMarks::Group::Friend);
  show(*chatMark, *TabChatMessage, MessageMarks::Group::Chat);
}
