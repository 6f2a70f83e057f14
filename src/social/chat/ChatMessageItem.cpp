/*
 * Turns the latest message of a conversation into a row on top of UserRow. Init hands the other
 * person to Show, which also keeps the id that a tap passes to PrivateChatNode.
 */
#include "social/chat/ChatMessageItem.h"

#include <algorithm>

#include "engine/template/Styles.h"
#include "foundation/Written.h"
#include "social/chat/PrivateChatNode.h"
#include "social/chat/SystemChatMessageManager.h"
#include "ui/PointerListener.h"

EXPOSE(ChatMessageItem, txt_Content, txt_Time, Tips, Init, SetTips)

void ChatMessageItem::OnWake() {
  // The base still adds its own click listener; with the flag cleared that does nothing, and the
  // tap opens just the chat.
  opensProfile = false;
  UserRow::OnWake();
  PointerListener::Get(this)->onClick.Add(this, [this] { PrivateChatNode::OpenNode(UserId()); });
}

void ChatMessageItem::Init(const wire::IMMessage& message) {
  HOTFIX(message);
  const wire::UserInfo& peer = SystemChatMessageManager::PeerOf(message);
  Show(peer.user_id(), peer.nick(), peer.sex(), peer.head_img_url());
  std::string content = message.content();
  std::ranges::replace(content, '\n', ' ');
  txt_Content->SetText(content);
  txt_Time->SetText(Written::Date(message.send_time()));
  SetTips(!SystemChatMessageManager::IsUnread(message));
}

void ChatMessageItem::SetTips(bool isRead) {
  constexpr float kReadHead = 0.55f;
  // Each look is set for both states, because a row can be drawn again after its conversation has
  // been read.
  Tips->SetActive(!isRead);
  head->Host().SetOpacity(isRead ? kReadHead : 1);
  nameTxt->SetBold(!isRead);
  nameTxt->SetColor(Styles::ColorOf(isRead ? "soft" : "ink"));
}
