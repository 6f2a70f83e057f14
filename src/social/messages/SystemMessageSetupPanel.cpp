/*
 * Edits two sorts of switches that are stored differently. Those for message kinds change only the
 * manager's states, which go to the server when the window closes or the app is left. The one for
 * strangers is sent at each tap and stays locked until its state is known.
 */
#include "social/messages/SystemMessageSetupPanel.h"

#include "social/chat/SystemChatMessageManager.h"
#include "social/messages/SystemMessageNoticeManager.h"
#include "ui/UIEvents.h"

EXPOSE(SystemMessageSetupPanel, switchList, shieldStrangerR)

void SystemMessageSetupPanel::OnWake() {
  SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
  // The index serves both lists, so there may be no more switches than entries in SortTypeList.
  for (size_t i = 0; i < switchList.size(); ++i)
    switchList[i]->onChanged.Add(this, [&messages, i](bool isOn) {
      messages.ChangeTypeStateList(SystemMessageNoticeManager::SortTypeList[i], isOn);
    });
  shieldStrangerR->SetInteractable(false);
  shieldStrangerR->onChanged.Add(this, [this](bool isOn) { (void)Start(SetShield(isOn)); });
  SystemChatMessageManager::Instance().strangersBlocked.Add(
      this, &SystemMessageSetupPanel::ShieldStrangerRadioStatus);
  messages.changed.Add(this, &SystemMessageSetupPanel::Refresh);
  UIEvents::leaving.Add(this, [this, &messages](std::vector<Pending>& answers) {
    if (IsOpen()) answers.push_back(messages.StoreTypeStates());
  });
}

void SystemMessageSetupPanel::ShieldStrangerRadioStatus(bool isShield) {
  curShieldStatus = isShield;
  shieldStrangerR->SetInteractable(true);
  // This must not count as a tap, which would start SetShield and send the same value again.
  shieldStrangerR->SetOn(isShield, false);
}

void SystemMessageSetupPanel::Open() {
  PopUp::Open();
  Refresh();
  SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
  if (messages.typeState.empty()) messages.SendGetMessageTypeState();
  constexpr int kAsk = 1;
  if (!shieldStrangerR->IsInteractable())
    SystemChatMessageManager::Instance().RequestIMMessageIsShieldC2S(kAsk, false);
}

void SystemMessageSetupPanel::Close() {
  // Has to come before PopUp::Close: IsOpen is false once the window is closing. For the same
  // reason a second call stores nothing.
  if (IsOpen()) (void)SystemMessageNoticeManager::Instance().StoreTypeStates();
  PopUp::Close();
}

void SystemMessageSetupPanel::Refresh() {
  const auto& states = SystemMessageNoticeManager::Instance().typeState;
  for (size_t i = 0; i < switchList.size(); ++i) {
    const auto state = states.find(SystemMessageNoticeManager::SortTypeList[i]);
    // A kind that typeState lacks is shown as off and can't be switched.
    switchList[i]->SetInteractable(state != states.end());
    switchList[i]->SetOn(state != states.end() && state->second, false);
  }
}

// After a refusal the switch returns to what the server said last. Until there is an answer it
// takes no other tap: that of the first one would show the wrong state.
Routine SystemMessageSetupPanel::SetShield(bool isShield) {
  constexpr int kSet = 2;
  shieldStrangerR->SetInteractable(false);
  const Pending answer =
      SystemChatMessageManager::Instance().RequestIMMessageIsShieldC2S(kSet, isShield);
  co_await Until([answer] { return answer.IsOver(); });
  co_await NextFrame();  // it is over just before it is heard
  // Unlocks the switch whatever the answer was. If it was off and turning it on is refused,
  // curShieldStatus is still false and the switch goes off again.
  ShieldStrangerRadioStatus(curShieldStatus);
}
