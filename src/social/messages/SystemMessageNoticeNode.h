#pragma once
#include "engine/controls/Toggle.h"
#include "ui/Node.h"

class ChatContentPanl;
class FriendMessageNoticePanel;
class SystemMessagePanel;
class SystemMessageSetupPanel;

// The message centre: news and gifts, what friends have done, and the private chats, each with a
// red dot while something is new.
class SystemMessageNoticeNode : public Node {
  COMPONENT(SystemMessageNoticeNode, Node)
 public:
  Ref<Toggle> TabSystemMessage, TabFriendMessage, TabChatMessage;
  Ref<SceneObject> systemMark, friendMark, chatMark;
  Ref<SystemMessagePanel> systemPanel;
  Ref<FriendMessageNoticePanel> FriendNoticePanel;
  Ref<::ChatContentPanl> ChatContentPanl;
  Ref<SceneObject> SetupBtn;
  Ref<SystemMessageSetupPanel> SetupPanel;

  void Init() override;

 private:
  void BindTab(const Ref<Toggle>& tab, SceneObject& page);
  void SetDefaultMarkStatus();
};
