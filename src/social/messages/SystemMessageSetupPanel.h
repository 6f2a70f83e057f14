#pragma once
#include "engine/controls/Toggle.h"
#include "ui/PopUp.h"

// Which messages the user wants to get. A switch can be used once its state is known. Closing
// the window, or the app, stores them, and they go back when the server refuses.
class SystemMessageSetupPanel : public PopUp {
  COMPONENT(SystemMessageSetupPanel, PopUp)
 public:
  // In the order of `SystemMessageNoticeManager::SortTypeList`.
  std::vector<Ref<Toggle>> switchList;
  // Keeps out private messages of people who are no friends.
  Ref<Toggle> shieldStrangerR;

  void Open() override;
  void Close() override;
  void OnWake() override;

 private:
  bool IsOpen() const { return Host().ActiveSelf() && !IsClosing(); }
  void Refresh();
  void ShieldStrangerRadioStatus(bool isShield);
  Routine SetShield(bool isShield);
  bool curShieldStatus = false;
};
