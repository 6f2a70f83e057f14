#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/social.pb.h"
#include "ui/Pending.h"

// Hears private messages wherever the user is, sends them, and keeps the last one with everybody:
// what the conversation list shows, and what the red dot follows.
//
//   SystemChatMessageManager& chats = SystemChatMessageManager::Instance();
//   chats.messageCame.Add(this, &PrivateChatNode::Hear);
//   chats.RequestIMMessageIsReadC2S(true, userId);  // the user has seen what this one wrote
class SystemChatMessageManager : public Component {
  COMPONENT(SystemChatMessageManager, Component)
 public:
  MANAGER(SystemChatMessageManager)

  // Somebody has written to the user, or the server has taken what the user wrote.
  Event<const wire::IMMessage&> messageCame;
  // A page of the conversations.
  Event<const wire::RequestHistoryIMMessageList_S2C&> pageCame;
  // Another last message, or another state of one.
  Event<> changed;
  // Whether strangers may write: the answer to a question or a change.
  Event<bool> strangersBlocked;

  // With the other managers, at the start of the app.
  void Init();
  // The last message with everybody, the newest first, as far as the server was asked.
  const std::vector<wire::IMMessage>& Conversations() const { return last_; }
  // With how many people something waits to be read.
  int Unread() const;

  // Null without a conversation.
  const wire::UserInfo* KnownPeer(const std::string& userId) const;

  static bool IsOwn(const wire::IMMessage& message);
  // What somebody blocked has written doesn't wait for the user.
  static bool IsUnread(const wire::IMMessage& message);
  // The other one of the conversation.
  static const wire::UserInfo& PeerOf(const wire::IMMessage& message);

  // The message comes back by `messageCame` once the server has it.
  Pending Send(const std::string& userId, const std::string& text,
               Callback<const wire::CommonResult_S2C*> onNone);
  Pending RequestHistoryIMMessageListC2S(int pageNum, int pageCount);
  // Type 1 asks, 2 sets.
  Pending RequestIMMessageIsShieldC2S(int type, bool isShield);
  void RequestIMMessageIsReadC2S(bool isRead, const std::string& userId);
  // What came while there was no connection.
  void AskForNews();

 private:
  void RequestIMMessageSendS2C(const wire::RequestIMMessageSend_S2C& reply);
  void RequestHistoryIMMessageListS2C(const wire::RequestHistoryIMMessageList_S2C& reply);
  void RequestIMMessageIsShieldS2C(const wire::RequestIMMessageIsShield_S2C& reply);
  // Of the conversation in `last_`; its size when there is none.
  size_t PlaceOf(const std::string& userId) const;
  void ChangePeer(const std::string& userId, const std::function<void(wire::UserInfo&)>& change);
  void Keep(const wire::IMMessage& message);
  void Tell();

  std::vector<wire::IMMessage> last_;
};
