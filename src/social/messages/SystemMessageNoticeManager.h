#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/social.pb.h"
#include "share/MessageMarks.h"
#include "ui/Pending.h"

// One message, and all that it says once somebody has opened it.
struct SystemMessageNoticeData {
  wire::SystemMessage systemMessage;
  std::optional<wire::SystemMessageDetail_S2C> detail;
};

// What the server has written to the signed-in user: news and gifts, what friends have done, and
// answers to feedback. The only place that asks for messages, reads, deletes and claims them; pages
// show its lists and hear of changes. It also counts what is new: see `MessageMarks`.
//
//   SystemMessageNoticeManager& messages = SystemMessageNoticeManager::Instance();
//   messages.changed.Add(this, &FeedBackNode::Refresh);
//   list->Show(messages.SortMessage(messages.GetSystemMessageList(wire::CUSTOMER_SERVICE_REPLY)),
//   …); messages.Open(wire::CUSTOMER_SERVICE_REPLY, id);
class SystemMessageNoticeManager : public Component {
  COMPONENT(SystemMessageNoticeManager, Component)
 public:
  MANAGER(SystemMessageNoticeManager)
  using Kind = wire::SystemMessageTypeEnum;
  using Kinds = std::vector<Kind>;
  using Group = MessageMarks::Group;
  using List = std::vector<SystemMessageNoticeData>;

  // Those of the message centre's first two tabs, and those that the user can switch off.
  static const Kinds allSystemMessageTypes_UnFriends, allSystemMessageTypes_Friends, SortTypeList;
  static bool IsOneOf(const Kinds& types, int type);

  // A message has come, gone or changed, or a switch has.
  Event<> changed;
  // Which messages the user wants to get; unknown until the server has said so.
  std::map<Kind, bool> typeState;

  // With the other managers, at the start of the app.
  void Init();
  // After the login, and whenever the app is in front again.
  void SendGetAllMessageList();
  Pending SendGetNextPageMessage(bool isFriend, int pageNum, int count);
  // The first page of these.
  Pending AskFor(Group group);
  void SendGetMessageTypeState();
  void SendGetUnReadyMessageCount(const Kinds& types);
  // False until the server has told them once.
  bool IsKnown(Group group) const { return known_.contains(group); }

  // In the order in which they came.
  List GetUnFriendMessageList(bool unReadFilter) const;
  List GetFriendMessageList(bool unReadFilter) const;
  List GetSystemMessageList(Kind type) const;
  // The unread ones first, each part with the newest at the top.
  static List SortMessage(List messages);
  // Null when there is none.
  const SystemMessageNoticeData* GetSystemMessage(Kind type, int noticeId) const;

  // The newest one, or null.
  const SystemMessageNoticeData* GetRecentUnReadMessage(Kind type) const;
  // -1 when there are not so many.
  int GetMessageIdByType(Kind type, int index) const;

  int GetUnReadyMessageCount(Kind type) const;
  int GetAllUnReadMessageCount(bool importantFilter) const;

  // Whether an unread one wants to be shown like that.
  bool IsHasTips(wire::SystemMessageShowTypeEnum showType, Kind type) const;

  // Its own page; which gets what it says.
  void Open(Kind type, int noticeId);
  void SetReadedMessage(Kind type, int noticeId);
  // Asks the user first. It goes when the server has deleted it.
  void AskToRemove(Kind type, int noticeId);
  Pending SendRemoveMessage(Kind type, int noticeId);
  // Takes all gifts of a message, and tells the user what they got.
  Pending SendReceiveGifts(int noticeId);
  void ChangeTypeStateList(Kind type, bool isOn);
  // Tells the server, however long that takes; a refusal puts the switches back. Nothing while they
  // aren't known.
  Pending StoreTypeStates();

  void AddSystemMessageDetail(const wire::SystemMessageDetail_S2C& detail);

 private:
  SystemMessageNoticeData* Find(Kind type, int noticeId);
  SystemMessageNoticeData& AddSystemMessage(const wire::SystemMessage& message);
  void DropGone(const wire::SystemMessageList_C2S& asked, const wire::SystemMessageList_S2C& reply);
  List Of(const Kinds& types, bool unReadFilter) const;
  void ReceiveGetNewSystemMessage(const wire::SystemMessage& message);
  void Removed(Kind type, int noticeId);
  Pending LookWhetherRemoved(Kind type, int noticeId);
  void GiftMessageReceivedResult(const wire::ReceiveGifts_S2C& reply);
  void GiftsReceived(int noticeId);
  Pending LookWhetherReceived(int noticeId, std::function<void()> tellWhyNot);
  void ShowTypeStates();
  void Tell();
  void Clear();

  std::map<Kind, List> systemMessageNoticeDic;
  // As the server has them, as they are being stored, and what the user has switched since.
  std::map<Kind, bool> storedState_, sent_, switched_;
  Pending storing_;
  std::set<Group> known_;
};
