/*
 * Keeps the paged list of conversations in step with SystemChatMessageManager. The list asks for
 * pages through GetNextPage, and the answers are drawn when pageCame is raised; the changed event
 * redraws the list from the manager's own store. Both use the other person's id as the key, so a
 * conversation keeps its row when its latest message changes.
 */
#include "social/chat/ChatContentPanl.h"

#include "share/MessageMarks.h"
#include "social/chat/ChatMessageItem.h"
#include "social/chat/SystemChatMessageManager.h"

EXPOSE(ChatContentPanl, scrollRectPage, RefreshListOrNot)

namespace {

const std::string& PeerIdOf(const wire::IMMessage& message) {
  return SystemChatMessageManager::PeerOf(message).user_id();
}

}  // namespace

void ChatContentPanl::OnWake() {
  SystemChatMessageManager& chats = SystemChatMessageManager::Instance();
  // Both listeners are added before OnStart asks for the first page, whose answer is drawn through
  // pageCame.
  chats.pageCame.Add(this, &ChatContentPanl::RefreshListOrNot);
  chats.changed.Add(this, &ChatContentPanl::Refresh);
}

void ChatContentPanl::OnStart() {
  scrollRectPage->Start(this, &ChatContentPanl::GetNextPage);
  Refresh();
}

void ChatContentPanl::OnEnable() { MarkSeen(); }
void ChatContentPanl::OnDisable() { MarkSeen(); }

void ChatContentPanl::MarkSeen() {
  MessageMarks::Seen(MessageMarks::Group::Chat, SystemChatMessageManager::Instance().Unread());
}

Pending ChatContentPanl::GetNextPage(int page) {
  return SystemChatMessageManager::Instance().RequestHistoryIMMessageListC2S(page,
                                                                             PagedList::PageSize);
}

void ChatContentPanl::RefreshListOrNot(const wire::RequestHistoryIMMessageList_S2C& reply) {
  HOTFIX(reply);
  scrollRectPage->AddPage(reply.page(), reply.messages(), &PeerIdOf, &ChatMessageItem::Init);
  // A page that comes while the section is hidden must not count as seen.
  if (IsActive()) MarkSeen();
}

// Every row that is known, so that none is lost or stands twice when others have moved up.
void ChatContentPanl::Refresh() {
  const auto& conversations = SystemChatMessageManager::Instance().Conversations();
  // While nothing is known and no row stands, the list is left alone. If rows stand, an empty
  // store is drawn too, to remove them.
  if (!conversations.empty() || !scrollRectPage->Rows().empty())
    scrollRectPage->Show(conversations, &PeerIdOf, &ChatMessageItem::Init);
}
