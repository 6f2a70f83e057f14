#pragma once
#include "social/messages/SystemMessageNoticeManager.h"
#include "ui/RowList.h"
#include "ui/WaitingPage.h"

// A tab of the message centre: the messages of one group, the unread ones first. What it shows has
// been seen, so it puts out the group's red dot.
class SystemMessagePanel : public Component {
  COMPONENT(SystemMessagePanel, Component)
 public:
  Ref<RowList> MessageNode;
  Ref<WaitingPage> silence;
  Ref<Text> noneTxt;
  // The id of what it says while there are no messages.
  std::string none;

  void LoadMessage();
  void OnWake() override;
  void OnStart() override;
  void OnEnable() override;

 protected:
  virtual MessageMarks::Group Group() const { return MessageMarks::Group::System; }

 private:
  Pending Ask();
  bool isStarted_ = false;
};

// What friends have done.
class FriendMessageNoticePanel : public SystemMessagePanel {
  COMPONENT(FriendMessageNoticePanel, SystemMessagePanel)
 protected:
  MessageMarks::Group Group() const override { return MessageMarks::Group::Friend; }
};
