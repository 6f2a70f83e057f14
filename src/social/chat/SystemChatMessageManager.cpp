/*
 * Keeps one message for each conversation partner, the latest known, in `last_`. Two streams feed
 * it: single messages, which are pushed or answer a send, and pages of the history. Both go
 * through Keep, which decides by partner and send time, and both end in Tell, which sorts the list
 * and announces it. The number for the red dot is counted from that list, so the handlers for a
 * block and for reading change the entry first and count afterwards.
 */
#include "social/chat/SystemChatMessageManager.h"

#include <algorithm>
#include <charconv>

#include "account/UserInfoModel.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/FriendManager.h"
#include "share/MessageMarks.h"
#include "share/RuntimeTool.h"
#include "ui/PagedList.h"

EXPOSE(SystemChatMessageManager, messageCame, changed, strangersBlocked, Unread,
       RequestHistoryIMMessageListC2S, RequestIMMessageIsShieldC2S, RequestIMMessageIsReadC2S,
       AskForNews, RequestIMMessageSendS2C, RequestHistoryIMMessageListS2C,
       RequestIMMessageIsShieldS2C)

namespace {

// These records carry users as numbers.
int NumberOf(const std::string& userId) {
  // from_chars leaves this 0 when it fails, so an empty id, one that starts with a letter or one
  // too large for an int gives 0. It stops at the first character that is no digit: "12ab" gives
  // 12.
  int number = 0;
  std::from_chars(userId.data(), userId.data() + userId.size(), number);
  return number;
}

}  // namespace

void SystemChatMessageManager::Init() {
  // Also the answers to what was sent.
  Listen<wire::RequestIMMessageSend_S2C>(this, &SystemChatMessageManager::RequestIMMessageSendS2C);
  Listen<wire::RequestIMMessageUserOption_S2C>(
      this, [this](const wire::RequestIMMessageUserOption_S2C& option) {
        // The option carries the user as a number, while the conversations are searched by text.
        // The count has to follow, since IsUnread leaves out a blocked partner.
        ChangePeer(std::to_string(option.user_id()),
                   [&](wire::UserInfo& peer) { peer.set_is_shield(option.is_shield()); });
        MessageMarks::Count(MessageMarks::Group::Chat, Unread());
        changed();
      });
  FriendManager::Instance().friendshipChanged.Add(
      this, [this](const std::string& userId, bool isFriend) {
        // No new count here: friendship plays no part in IsUnread.
        ChangePeer(userId, [&](wire::UserInfo& peer) { peer.set_is_friends(isFriend); });
      });
  DelegateManager::AddDelegate(EternalGameObject::Instance().onApplicationFocusListener, this,
                               [this](bool isFocus) {
                                 if (isFocus && !UserInfoModel::Instance().userId.empty())
                                   AskForNews();
                               });
  RuntimeTool::forgetUser.Add(this, [this](bool) {
    // Emptied before the event, so that listeners who read Conversations() find nothing of the
    // former user.
    last_.clear();
    changed();
  });
}

bool SystemChatMessageManager::IsOwn(const wire::IMMessage& message) {
  return message.user().user_id() == UserInfoModel::Instance().userId;
}

bool SystemChatMessageManager::IsUnread(const wire::IMMessage& message) {
  // Either flag is enough, the one on the message or the one on its sender. ChangePeer sets only
  // the latter.
  const bool isBlocked = message.is_shield() || message.user().is_shield();
  return !message.is_read() && !isBlocked && !IsOwn(message);
}

// The result is a reference into the message and lives no longer than it does.
const wire::UserInfo& SystemChatMessageManager::PeerOf(const wire::IMMessage& message) {
  return IsOwn(message) ? message.receive() : message.user();
}

// ---- What came last

int SystemChatMessageManager::Unread() const {
  // Counts entries, and there is one for each partner: three unread messages from one person and
  // one from another make 2.
  return static_cast<int>(std::ranges::count_if(last_, IsUnread));
}

size_t SystemChatMessageManager::PlaceOf(const std::string& userId) const {
  return static_cast<size_t>(
      std::ranges::find(last_, userId,
                        [](const wire::IMMessage& each) { return PeerOf(each).user_id(); }) -
      last_.begin());
}

// The pointer leads into `last_`. It holds only until the list grows, is sorted or is cleared, so
// copy what is needed for longer.
const wire::UserInfo* SystemChatMessageManager::KnownPeer(const std::string& userId) const {
  const size_t place = PlaceOf(userId);
  return place < last_.size() ? &PeerOf(last_[place]) : nullptr;
}

void SystemChatMessageManager::ChangePeer(const std::string& userId,
                                          const std::function<void(wire::UserInfo&)>& change) {
  const size_t place = PlaceOf(userId);
  if (place == last_.size()) return;
  wire::IMMessage& last = last_[place];
  // The same side that PeerOf reads: the receiver of an own message, the sender of another's.
  // Nothing is announced here; that is left to the caller.
  change(IsOwn(last) ? *last.mutable_receive() : *last.mutable_user());
}

// A page that was on its way may be older than what has come meanwhile.
void SystemChatMessageManager::Keep(const wire::IMMessage& message) {
  // With 100 stored, a message sent at 90 is dropped and one at 120 takes its place. An equal time
  // replaces too, so a fresh copy of the same message brings its new read state along.
  const size_t place = PlaceOf(PeerOf(message).user_id());
  if (place == last_.size())
    last_.push_back(message);
  else if (message.send_time() >= last_[place].send_time())
    last_[place] = message;
}

void SystemChatMessageManager::Tell() {
  // Keep appends new partners at the end, so the order is made here. Places found by PlaceOf
  // before this may be wrong afterwards.
  std::ranges::stable_sort(last_, std::ranges::greater(), &wire::IMMessage::send_time);
  changed();
}

void SystemChatMessageManager::RequestIMMessageSendS2C(
    const wire::RequestIMMessageSend_S2C& reply) {
  HOTFIX(reply);
  const wire::IMMessage& message = reply.message();
  // What a blocked person writes reaches neither the list nor an open chat. Own messages pass even
  // with the flag set.
  if (!IsOwn(message) && message.is_shield()) return;
  // Has to come before the event: a listener that calls RequestIMMessageIsReadC2S must find this
  // message in the list to mark it.
  Keep(message);
  // An open chat says at once that this is read.
  messageCame(message);
  // Asks the stored entry and not the reply, which doesn't know whether a listener has just marked
  // the message as read. The place is looked up afresh, as listeners may have changed the list.
  if (IsUnread(last_[PlaceOf(PeerOf(message).user_id())]))
    MessageMarks::Arrived(MessageMarks::Group::Chat);
  Tell();
}

void SystemChatMessageManager::RequestHistoryIMMessageListS2C(
    const wire::RequestHistoryIMMessageList_S2C& reply) {
  HOTFIX(reply);
  // A page only adds or renews entries; partners that it doesn't mention stay.
  for (const wire::IMMessage& message : reply.messages()) Keep(message);
  MessageMarks::Count(MessageMarks::Group::Chat, Unread());
  pageCame(reply);
  Tell();
}

// Only the first page is asked for, and Keep merges it into what is already there.
void SystemChatMessageManager::AskForNews() {
  RequestHistoryIMMessageListC2S(1, PagedList::PageSize);
}

// ---- Requests

Pending SystemChatMessageManager::Send(const std::string& userId, const std::string& text,
                                       Callback<const wire::CommonResult_S2C*> onNone) {
  wire::RequestIMMessageSend_C2S request;
  request.set_receive_id(NumberOf(userId));
  // Nothing goes into `last_` yet. The message enters it with the reply, which carries the
  // server's send time.
  request.set_content(text);
  return Request<wire::RequestIMMessageSend_S2C>(
      this, request, &SystemChatMessageManager::RequestIMMessageSendS2C, std::move(onNone));
}

Pending SystemChatMessageManager::RequestHistoryIMMessageListC2S(int pageNum, int pageCount) {
  wire::RequestHistoryIMMessageList_C2S request;
  request.set_page(pageNum);
  request.set_page_count(pageCount);
  return Request<wire::RequestHistoryIMMessageList_S2C>(
      this, request, &SystemChatMessageManager::RequestHistoryIMMessageListS2C);
}

Pending SystemChatMessageManager::RequestIMMessageIsShieldC2S(int type, bool isShield) {
  constexpr int kSet = 2;
  wire::RequestIMMessageIsShield_C2S request;
  request.set_type(type);
  // A question leaves the flag unset, so `isShield` counts only for a change. Both answers end in
  // `strangersBlocked`.
  if (type == kSet) request.set_is_shield(isShield);
  return Request<wire::RequestIMMessageIsShield_S2C>(
      this, request, &SystemChatMessageManager::RequestIMMessageIsShieldS2C, &ServerErrors::Tell);
}

void SystemChatMessageManager::RequestIMMessageIsShieldS2C(
    const wire::RequestIMMessageIsShield_S2C& reply) {
  HOTFIX(reply);
  strangersBlocked(reply.is_shield());
}

void SystemChatMessageManager::RequestIMMessageIsReadC2S(bool isRead, const std::string& userId) {
  wire::RequestIMMessageIsRead_C2S request;
  request.set_is_read(isRead);
  request.set_user_id(NumberOf(userId));
  // The server is told in any case, even when no conversation is known here or the state is the
  // same. Only a real change below leads to a new count and an event.
  MessageProcessor::Send(request);
  const size_t place = PlaceOf(userId);
  if (place == last_.size() || last_[place].is_read() == isRead) return;
  last_[place].set_is_read(isRead);
  MessageMarks::Count(MessageMarks::Group::Chat, Unread());
  changed();
}
