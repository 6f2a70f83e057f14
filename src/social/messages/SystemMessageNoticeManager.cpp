/*
 * Holds the user's messages by type, keeps them in step with the server and tells the rest of the
 * app about changes. Lists, details and pushes all go through AddSystemMessage, which updates a
 * known message and adds a new one; Tell then sets the marks and fires changed. Requests to delete
 * a message or take gifts that bring no clear success are followed by a look at the server's
 * present state. The switches for message types are kept apart, in three layers that
 * ShowTypeStates puts together.
 */
#include "social/messages/SystemMessageNoticeManager.h"

#include <algorithm>

#include "foundation/EternalGameObject.h"
#include "foundation/LogUtils.h"
#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "social/messages/GiftMessageManager.h"
#include "social/messages/OpenDetilMessageNode.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

EXPOSE(SystemMessageNoticeManager, changed, SendGetAllMessageList, SendGetMessageTypeState,
       SendGetUnReadyMessageCount, GetMessageIdByType, GetUnReadyMessageCount, IsHasTips,
       GetAllUnReadMessageCount, Open, SetReadedMessage, AskToRemove, ReceiveGetNewSystemMessage,
       GiftMessageReceivedResult)

using Manager = SystemMessageNoticeManager;

namespace {
constexpr int kFriendPage = 100, kSystemPage = 50;
}

// CUSTOMER_SERVICE_REPLY is in neither list of kinds. It is requested along with these but counted
// on its own, so code that goes through both lists has to add it.
const Manager::Kinds Manager::allSystemMessageTypes_UnFriends{
    wire::SYSTEM_MESSAGE,
    wire::SYSTEM_MESSAGE_PROMOTION,
    wire::SYSTEM_MESSAGE_UPDATE_VERSION_LOG,
    wire::SYSTEM_MESSAGE_WITH_GIFT,
    wire::SYSTEM_MESSAGE_WEEKLY_GENERATE,
    wire::SYSTEM_MESSAGE_BRAIN_ACTIVE,
    wire::SYSTEM_MESSAGE_YEAR_GENERATE};
const Manager::Kinds Manager::allSystemMessageTypes_Friends{
    wire::SYSTEM_MESSAGE_FRIEND, wire::SYSTEM_MESSAGE_FRIEND_ADD,
    wire::SYSTEM_MESSAGE_FRIEND_BRAIN_BEYOND, wire::SYSTEM_MESSAGE_COMMENT_REPLY};
// The kinds whose switches are asked for from the server.
const Manager::Kinds Manager::SortTypeList{wire::SYSTEM_MESSAGE_FRIEND_ADD,
                                           wire::SYSTEM_MESSAGE_FRIEND_BRAIN_BEYOND};

void SystemMessageNoticeManager::Init() {
  Listen<wire::NewSystemMessage_S2C>(this, [this](const wire::NewSystemMessage_S2C& push) {
    ReceiveGetNewSystemMessage(push.system_message());
  });
  // Messages are marked as read without waiting for this answer, so a failure is only logged and
  // nothing is taken back.
  Listen<wire::FinishReadMessage_S2C>(this, [](const wire::FinishReadMessage_S2C& reply) {
    if (!reply.is_success()) LogUtils::Log(reply.error_msg(), true);
  });
  // Coming back to the app fetches the lists again, which also finds what was changed elsewhere
  // meanwhile.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus) SendGetAllMessageList();
  });
  RuntimeTool::forgetUser.Add(this, [this](bool) { Clear(); });
}

void SystemMessageNoticeManager::Clear() {
  systemMessageNoticeDic.clear();
  for (auto* states : {&typeState, &storedState_, &switched_}) states->clear();
  known_.clear();
  // Listeners are told last, when the lists and switches of the former user are gone.
  changed();
}

bool SystemMessageNoticeManager::IsOneOf(const Kinds& types, int type) {
  return std::ranges::find(types, type) != types.end();
}

// ---- From the server

void SystemMessageNoticeManager::SendGetAllMessageList() {
  HOTFIX();
  SendGetNextPageMessage(true, 1, kFriendPage);
  SendGetNextPageMessage(false, 1, kSystemPage);
  SendGetMessageTypeState();
}

Pending SystemMessageNoticeManager::AskFor(Group group) {
  const bool isFriend = group == Group::Friend;
  // The same page sizes as in SendGetAllMessageList, so either call brings the same first page.
  return SendGetNextPageMessage(isFriend, 1, isFriend ? kFriendPage : kSystemPage);
}

Pending SystemMessageNoticeManager::SendGetNextPageMessage(bool isFriend, int pageNum, int count) {
  wire::SystemMessageList_C2S request;
  for (const Kind type : isFriend ? allSystemMessageTypes_Friends : allSystemMessageTypes_UnFriends)
    request.add_message_type(type);
  // Answers to feedback travel with the system page, and because their type is in the request,
  // DropGone clears out old ones as well.
  if (!isFriend) request.add_message_type(wire::CUSTOMER_SERVICE_REPLY);
  request.set_page(pageNum);
  request.set_page_count(count);
  return Request<wire::SystemMessageList_S2C>(
      this, request, [=, this](const wire::SystemMessageList_S2C& reply) {
        const Group group = isFriend ? Group::Friend : Group::System;
        // The group counts as known before changed fires, even when the server has sent no
        // messages, so listeners can tell an empty list from one that hasn't come. With 37 friend
        // messages on a page of 100, those missing from it are dropped; with 100 there may be more
        // on the next page, and nothing is.
        known_.insert(group);
        // A first page with room left holds all there are.
        if (pageNum == 1 && reply.system_message_list_size() < count) DropGone(request, reply);
        for (const wire::SystemMessage& each : reply.system_message_list()) AddSystemMessage(each);
        // Counted after the page was merged, and over everything held for the group, not just this
        // page. Answers to feedback aren't in it.
        const List unread = isFriend ? GetFriendMessageList(true) : GetUnFriendMessageList(true);
        MessageMarks::Count(group, static_cast<int>(unread.size()));
        Tell();
      });
}

// What was deleted on another device, or has been replaced by a newer one.
void SystemMessageNoticeManager::DropGone(const wire::SystemMessageList_C2S& asked,
                                          const wire::SystemMessageList_S2C& reply) {
  const auto& all = reply.system_message_list();
  // Goes by the types that were asked for, not those in the reply: a type that the reply doesn't
  // mention has no messages left and is emptied.
  for (const int type : asked.message_type())
    std::erase_if(systemMessageNoticeDic[static_cast<Kind>(type)], [&](const auto& each) {
      return std::ranges::find(all, each.systemMessage.id(), &wire::SystemMessage::id) == all.end();
    });
}

void SystemMessageNoticeManager::SendGetMessageTypeState() {
  wire::RequestMessageListChannel_C2S request;
  for (const Kind type : SortTypeList) request.add_list(type);
  Request<wire::RequestMessageListChannel_S2C>(
      this, request,
      [this](const wire::RequestMessageListChannel_S2C& reply) {
        // The two lists belong together by position. If one is shorter, the surplus of the other
        // is ignored.
        for (int i = 0; i < std::min(reply.list_size(), reply.status_list_size()); ++i)
          storedState_[reply.list(i)] = reply.status_list(i);
        ShowTypeStates();
      },
      UntilAnswered());
}

void SystemMessageNoticeManager::SendGetUnReadyMessageCount(const Kinds& types) {
  wire::RequestUnLookSystemMessageCount_C2S request;
  for (const Kind type : types) request.add_message_type(type);
  MessageProcessor::Send(request);
}

// One that is known keeps its place and what it says in full.
SystemMessageNoticeData& SystemMessageNoticeManager::AddSystemMessage(
    const wire::SystemMessage& message) {
  // The lookup prevents duplicates when a message comes by push and again in a page. Only
  // systemMessage is replaced, so a detail that was loaded earlier survives a refresh of the list.
  SystemMessageNoticeData* known = Find(message.system_message_type(), message.id());
  if (!known) known = &systemMessageNoticeDic[message.system_message_type()].emplace_back();
  known->systemMessage = message;
  return *known;
}

void SystemMessageNoticeManager::AddSystemMessageDetail(
    const wire::SystemMessageDetail_S2C& detail) {
  // The detail brings its message along, so it can be stored even if no list has contained that
  // message yet.
  AddSystemMessage(detail.system_message()).detail = detail;
  Tell();
}

void SystemMessageNoticeManager::ReceiveGetNewSystemMessage(const wire::SystemMessage& message) {
  HOTFIX(message);
  const Kind type = message.system_message_type();
  // Has to be found out before the message is added, since afterwards it would always be there. A
  // message that is pushed twice is updated but raises the mark once.
  const bool isNew = !Find(type, message.id());
  AddSystemMessage(message);
  if (isNew && IsOneOf(allSystemMessageTypes_UnFriends, type)) MessageMarks::Arrived(Group::System);
  if (isNew && IsOneOf(allSystemMessageTypes_Friends, type)) MessageMarks::Arrived(Group::Friend);
  Tell();
}

void SystemMessageNoticeManager::Tell() {
  // The marks are set before changed fires, so listeners meet the new counts. The first number
  // covers important unread messages only, the second all unread answers to feedback.
  MessageMarks::SetCounts(GetAllUnReadMessageCount(true),
                          GetUnReadyMessageCount(wire::CUSTOMER_SERVICE_REPLY));
  changed();
}

// ---- Lists and counts

SystemMessageNoticeData* SystemMessageNoticeManager::Find(Kind type, int noticeId) {
  // A lookup with find adds no empty list for a type that has none. The pointer leads into the
  // list, so it mustn't be kept over anything that adds or erases messages.
  const auto list = systemMessageNoticeDic.find(type);
  if (list == systemMessageNoticeDic.end()) return nullptr;
  const auto found = std::ranges::find(list->second, noticeId,
                                       [](const auto& each) { return each.systemMessage.id(); });
  return found == list->second.end() ? nullptr : &*found;
}

const SystemMessageNoticeData* SystemMessageNoticeManager::GetSystemMessage(Kind type,
                                                                            int noticeId) const {
  // Find changes nothing, and the result leaves as a pointer to const, so the cast gives callers
  // no way to write.
  return const_cast<SystemMessageNoticeManager*>(this)->Find(type, noticeId);
}

Manager::List SystemMessageNoticeManager::Of(const Kinds& types, bool unReadFilter) const {
  List found;
  // The result holds copies, type after type in the order of types, and within a type in stored
  // order. Changing them doesn't change the messages held here.
  for (const Kind type : types)
    if (const auto list = systemMessageNoticeDic.find(type); list != systemMessageNoticeDic.end())
      std::ranges::copy_if(list->second, std::back_inserter(found), [&](const auto& each) {
        return !unReadFilter || !each.systemMessage.is_read();
      });
  return found;
}

Manager::List SystemMessageNoticeManager::GetUnFriendMessageList(bool unReadFilter) const {
  return Of(allSystemMessageTypes_UnFriends, unReadFilter);
}

Manager::List SystemMessageNoticeManager::GetFriendMessageList(bool unReadFilter) const {
  return Of(allSystemMessageTypes_Friends, unReadFilter);
}

Manager::List SystemMessageNoticeManager::GetSystemMessageList(Kind type) const {
  return Of({type}, false);
}

Manager::List SystemMessageNoticeManager::SortMessage(List messages) {
  std::ranges::stable_sort(messages, {}, [](const SystemMessageNoticeData& each) {
    // False sorts before true, so unread messages come first, and the negated time puts newer ones
    // ahead: unread from 50 and 90 and a read one from 99 become 90, 50, 99. Equal ones keep their
    // order.
    return std::pair(each.systemMessage.is_read(), -each.systemMessage.time());
  });
  return messages;
}

int SystemMessageNoticeManager::GetUnReadyMessageCount(Kind type) const {
  return static_cast<int>(Of({type}, true).size());
}

int SystemMessageNoticeManager::GetAllUnReadMessageCount(bool importantFilter) const {
  // All three parts are needed for the total, as the answers to feedback belong to neither list.
  Kinds all = allSystemMessageTypes_UnFriends;
  all.insert(all.end(), allSystemMessageTypes_Friends.begin(), allSystemMessageTypes_Friends.end());
  all.push_back(wire::CUSTOMER_SERVICE_REPLY);
  // Without the filter each unread message counts, with it only the important ones.
  return static_cast<int>(std::ranges::count_if(Of(all, true), [=](const auto& each) {
    return !importantFilter || each.systemMessage.is_important();
  }));
}

const SystemMessageNoticeData* SystemMessageNoticeManager::GetRecentUnReadMessage(Kind type) const {
  const List unread = SortMessage(Of({type}, true));
  // The sorted list is a local copy, so the message is looked up again by its id; a pointer into
  // the copy would dangle after the return.
  return unread.empty() ? nullptr : GetSystemMessage(type, unread.front().systemMessage.id());
}

int SystemMessageNoticeManager::GetMessageIdByType(Kind type, int index) const {
  const List all = Of({type}, false);
  // The index counts in stored order, not in that of SortMessage. One that is negative or past the
  // end gives -1.
  const bool isThere = index >= 0 && index < static_cast<int>(all.size());
  return isThere ? all[static_cast<size_t>(index)].systemMessage.id() : -1;
}

bool SystemMessageNoticeManager::IsHasTips(wire::SystemMessageShowTypeEnum showType,
                                           Kind type) const {
  // Only unread messages are looked at, so the hint goes away once the last one of this showType
  // is read.
  return std::ranges::any_of(Of({type}, true), [=](const auto& each) {
    return each.systemMessage.show_type() == showType;
  });
}

// ---- What the user does

void SystemMessageNoticeManager::Open(Kind type, int noticeId) {
  // InitData has to follow the opening, as it tells the page which message to show; if no page was
  // opened nothing happens.
  if (auto* node = NodeManager::OpenNode<OpenDetilMessageNode>()) node->InitData(type, noticeId);
}

// Whatever the server says to it: the user has seen the message.
void SystemMessageNoticeManager::SetReadedMessage(Kind type, int noticeId) {
  SystemMessageNoticeData* message = Find(type, noticeId);
  // A message that is unknown or already read sends nothing, so repeated taps cost no request and
  // fire no changed.
  if (!message || message->systemMessage.is_read()) return;
  wire::FinishReadMessage_C2S request;
  request.set_id(noticeId);
  MessageProcessor::Send(request);
  // Set at once, without waiting for the answer, so that the row and the marks change with the
  // tap.
  message->systemMessage.set_is_read(true);
  Tell();
}

void SystemMessageNoticeManager::AskToRemove(Kind type, int noticeId) {
  TipManager::OpenTip(TipType::ChooseTip, "463000110", 0, Bind(this, [this, type, noticeId] {
                        // The request starts only when the question is confirmed. Type and id are
                        // captured by value because the row that asked may show another message by
                        // then.
                        LoadingPnl::WaitFor(SendRemoveMessage(type, noticeId));
                      }));
  TipManager::NameSure("messages.delete");
}

Pending SystemMessageNoticeManager::SendRemoveMessage(Kind type, int noticeId) {
  wire::DelSystemMessage_C2S request;
  request.set_message_id(noticeId);
  return Request<wire::DelSystemMessage_S2C>(
      this, request,
      [this, type, noticeId](const wire::DelSystemMessage_S2C& reply) {
        if (reply.is_success()) return Removed(type, noticeId);
        // An answer without success isn't taken as final: the message may already be gone, for
        // instance after an earlier request whose answer was lost. The same look follows when the
        // request itself fails.
        LoadingPnl::WaitFor(LookWhetherRemoved(type, noticeId));
      },
      [this, type, noticeId](const wire::CommonResult_S2C*) {
        return LookWhetherRemoved(type, noticeId);
      });
}

void SystemMessageNoticeManager::Removed(Kind type, int noticeId) {
  TipManager::Toast("150500180");
  // The message leaves the list before Tell, so that the counts are taken without it.
  std::erase_if(systemMessageNoticeDic[type],
                [noticeId](const auto& each) { return each.systemMessage.id() == noticeId; });
  Tell();
}

// When the answer was lost it is gone all the same, and can't be deleted a second time.
Pending SystemMessageNoticeManager::LookWhetherRemoved(Kind type, int noticeId) {
  constexpr int kMost = 100;
  wire::SystemMessageList_C2S request;
  request.add_message_type(type);
  request.set_page(1);
  request.set_page_count(kMost);
  const auto isGone = [=, this](const wire::SystemMessageList_S2C& reply) {
    const auto& all = reply.system_message_list();
    // Still being in the server's list means that the deletion didn't happen. If it is missing,
    // Removed finishes here just as after a normal answer.
    if (std::ranges::find(all, noticeId, &wire::SystemMessage::id) != all.end()) return false;
    Removed(type, noticeId);
    return true;
  };
  return LookWhether<wire::SystemMessageList_S2C>(this, request, isGone,
                                                  [] { TipManager::Toast("150500170"); });
}

Pending SystemMessageNoticeManager::SendReceiveGifts(int noticeId) {
  wire::ReceiveGifts_C2S request;
  request.set_system_message_id(noticeId);
  return Request<wire::ReceiveGifts_S2C>(
      this, request, &SystemMessageNoticeManager::GiftMessageReceivedResult,
      [this, noticeId](const wire::CommonResult_S2C* refusal) {
        // The reason for the refusal is handed on and not shown yet; it is needed only if the look
        // finds that the gifts weren't received.
        return LookWhetherReceived(noticeId, ServerErrors::Telling(refusal));
      });
}

void SystemMessageNoticeManager::GiftMessageReceivedResult(const wire::ReceiveGifts_S2C& reply) {
  HOTFIX(reply);
  const int noticeId = reply.system_message_id();
  if (reply.result())
    GiftsReceived(noticeId);
  else
    LookWhetherReceived(noticeId, [code = reply.code()] { ServerErrors::Show(code); });
}

// When the answer was lost they are the user's all the same, and can't be taken a second time.
Pending SystemMessageNoticeManager::LookWhetherReceived(int noticeId,
                                                        std::function<void()> tellWhyNot) {
  wire::SystemMessageDetail_C2S request;
  request.set_message_id(noticeId);
  const auto isReceived = [=, this](const wire::SystemMessageDetail_S2C& reply) {
    // Stored before GiftsReceived is called, so that it finds the gifts and can add up their
    // values even if the detail wasn't known before.
    AddSystemMessageDetail(reply);
    if (reply.received()) GiftsReceived(noticeId);
    return reply.received();
  };
  return LookWhether<wire::SystemMessageDetail_S2C>(this, request, isReceived, tellWhyNot);
}

void SystemMessageNoticeManager::GiftsReceived(int noticeId) {
  // Only messages of the gift type are searched; for an id that isn't among them nothing changes
  // and no tip opens.
  SystemMessageNoticeData* message = Find(wire::SYSTEM_MESSAGE_WITH_GIFT, noticeId);
  if (!message) return;
  // The flag is kept in two places: rows read it from systemMessage, the open page from the
  // detail. Both have to be set before Tell, or one of them would still offer the gifts.
  message->systemMessage.set_is_received(true);
  if (message->detail) {
    message->detail->set_received(true);
    // The tip names one total: gifts worth 20 and 30 give 50, and a gift that the table lacks adds
    // 0. Without a detail there is nothing to add up, so no tip is opened.
    int sum = 0;
    for (const wire::Gift& gift : message->detail->gifts())
      sum += GiftMessageManager::GetGiftByGiftId(gift.id()).GiftValue;
    TipManager::OpenTip(TipType::AlertTip, MultilingualManager::Format("351110015", sum));
  }
  Tell();
}

void SystemMessageNoticeManager::ChangeTypeStateList(Kind type, bool isOn) {
  // The change stays on the device until StoreTypeStates sends it, but it shows at once.
  switched_[type] = isOn;
  ShowTypeStates();
}

void SystemMessageNoticeManager::ShowTypeStates() {
  // Insert never overwrites a key, so the order sets the rank: what the user has switched since,
  // then what is on its way, then what the server has confirmed. A type stored as on and switched
  // off just now is shown as off.
  typeState = switched_;
  // What was sent counts only until storing_ is over. From then on storedState_ decides, which has
  // taken it over if the server agreed.
  if (!storing_.IsOver()) typeState.insert(sent_.begin(), sent_.end());
  typeState.insert(storedState_.begin(), storedState_.end());
  changed();
}

Pending SystemMessageNoticeManager::StoreTypeStates() {
  // With no known state there is nothing to store, and an empty Pending is returned.
  if (typeState.empty()) return {};
  wire::ResetMessageListChannel_C2S request;
  // Every state that is shown is sent, not only the changed ones, so the request has to be filled
  // before typeState is moved away below.
  for (const auto& [type, isOn] : typeState)
    (isOn ? request.mutable_open_list() : request.mutable_close_list())->Add(type);
  const auto answered = [this](bool isStored) {
    // Only a success makes the sent states the confirmed ones; after a failure the older ones
    // stay.
    if (isStored) storedState_ = sent_;
    ShowTypeStates();
  };
  // The former request is dropped before sent_ is replaced, as its answer would otherwise confirm
  // the new states. Nothing is lost with it, since typeState already contains what it carried.
  storing_.Drop();
  sent_ = std::move(typeState);
  // From here on switched_ collects only changes made while the request runs, and these rank above
  // sent_ in ShowTypeStates.
  switched_.clear();
  storing_ = Request<wire::ResetMessageListChannel_S2C>(
      this, request,
      [answered](const wire::ResetMessageListChannel_S2C& reply) {
        if (!reply.result()) ServerErrors::Show(reply.code());
        answered(reply.result());
      },
      UntilAnswered([answered](const wire::CommonResult_S2C* refusal) {
        ServerErrors::Tell(refusal);
        answered(false);
      }));
  // Needed after the move, which has taken the contents of typeState. It has to come after
  // storing_ is set, or the states just sent might not be counted.
  ShowTypeStates();
  return storing_;
}
