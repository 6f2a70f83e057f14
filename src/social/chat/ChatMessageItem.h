#pragma once
#include "net/protocol/social.pb.h"
#include "share/UserRow.h"

// A conversation in the list: with whom, what was said last and when, and whether it waits to be
// read. A tap opens the chat.
class ChatMessageItem : public UserRow {
  COMPONENT(ChatMessageItem, UserRow)
 public:
  Ref<Text> txt_Content, txt_Time;
  Ref<SceneObject> Tips;

  void Init(const wire::IMMessage& message);
  void SetTips(bool isRead);
  void OnWake() override;
};
