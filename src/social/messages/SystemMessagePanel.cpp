#include "social/messages/SystemMessagePanel.h"

#include <algorithm>

#include "social/messages/SystemMessageNoticeItem.h"

EXPOSE(SystemMessagePanel, MessageNode, waiting, noneTxt, none, LoadMessage)
EXPOSE(FriendMessageNoticePanel)

void SystemMessagePanel::OnWake() {
  noneTxt->SetTextId(none);
  SystemMessageNoticeManager::Instance().changed.Add(this, [this] {
    if (isStarted_ && IsActive()) LoadMessage();
  });
}

// The rows can be made from here on.
void SystemMessagePanel::OnStart() {
  isStarted_ = true;
  OnEnable();
}

void SystemMessagePanel::OnEnable() {
  if (!isStarted_) return;
  LoadMessage();
  (void)Start(AskUntilKnown());
}

void SystemMessagePanel::LoadMessage() {
  HOTFIX();
  const SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
  const bool isKnown = messages.IsKnown(Group());
  waiting->SetActive(!isKnown);
  MessageNode->Host().SetActive(isKnown);
  if (!isKnown) return;
  const auto list = SystemMessageNoticeManager::SortMessage(
      Group() == MessageMarks::Group::Friend ? messages.GetFriendMessageList(false)
                                             : messages.GetUnFriendMessageList(false));
  // Two kinds of messages may have the same number.
  const auto idOf = [](const SystemMessageNoticeData& each) {
    return std::to_string(each.systemMessage.system_message_type()) + "_" +
           std::to_string(each.systemMessage.id());
  };
  MessageNode->Show(list, idOf, &SystemMessageNoticeItem::SetProperty);
  MessageMarks::Seen(Group(), static_cast<int>(std::ranges::count_if(list, [](const auto& each) {
                       return !each.systemMessage.is_read();
                     })));
}

Routine SystemMessagePanel::AskUntilKnown() {
  constexpr float kBetween = 2;
  SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
  while (!messages.IsKnown(Group())) {
    const Pending answer = messages.SendGetAllMessageList();
    co_await Until([answer] { return answer.IsOver(); });
    if (!messages.IsKnown(Group())) co_await RealSeconds(kBetween);
  }
}
