/*
 * Shows the messages of one group, which the subclass picks through Group(). Becoming active
 * starts a request when the group isn't known yet, and LoadMessage keeps the list hidden until
 * then. The manager's change event leads back to LoadMessage, which ends the waiting, fills the
 * rows and reports the unread count.
 */
#include "social/messages/SystemMessagePanel.h"

#include <algorithm>

#include "social/messages/SystemMessageNoticeItem.h"

EXPOSE(SystemMessagePanel, MessageNode, silence, noneTxt, none, LoadMessage)
EXPOSE(FriendMessageNoticePanel)

void SystemMessagePanel::OnWake() {
  noneTxt->SetTextId(none);
  SystemMessageNoticeManager::Instance().changed.Add(this, [this] {
    // A hidden tab must not load: that would count its messages as seen. OnEnable catches up.
    if (isStarted_ && IsActive()) LoadMessage();
  });
}

// The rows can be made from here on.
void SystemMessagePanel::OnStart() {
  isStarted_ = true;
  // An OnEnable before this point returned at once, so it is repeated here.
  OnEnable();
}

void SystemMessagePanel::OnEnable() {
  if (!isStarted_) return;
  if (!SystemMessageNoticeManager::Instance().IsKnown(Group()))
    silence->Start(this, &SystemMessagePanel::Ask);
  LoadMessage();
}

Pending SystemMessagePanel::Ask() { return SystemMessageNoticeManager::Instance().AskFor(Group()); }

void SystemMessagePanel::LoadMessage() {
  HOTFIX();
  const SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
  const bool isKnown = messages.IsKnown(Group());
  MessageNode->Host().SetActive(isKnown);
  if (!isKnown) return;
  silence->End();
  const auto list = SystemMessageNoticeManager::SortMessage(
      Group() == MessageMarks::Group::Friend ? messages.GetFriendMessageList(false)
                                             : messages.GetUnFriendMessageList(false));
  // Two kinds of messages may have the same number.
  const auto idOf = [](const SystemMessageNoticeData& each) {
    // Number 7 of kinds 1 and 2 gives "1_7" and "2_7".
    return std::to_string(each.systemMessage.system_message_type()) + "_" +
           std::to_string(each.systemMessage.id());
  };
  MessageNode->Show(list, idOf, &SystemMessageNoticeItem::SetProperty);
  MessageMarks::Seen(Group(), static_cast<int>(std::ranges::count_if(list, [](const auto& each) {
                       return !each.systemMessage.is_read();
                     })));
}
