/*
 * Keeps the user's friend list in step with the server and decides when recommended people pop up.
 * Replies update friends_ and then raise events for the pages. When adding or deleting gets no
 * clear answer, LookAfterwards fetches the list again and judges by who is in it. Recommendations
 * go to the page that asked, open after a delay, or stay in held_ until ShowFriendRecommend; the
 * last two ways meet in DelayOpenRecommendNode.
 */
#include "share/FriendManager.h"

#include <algorithm>

#include "foundation/MultilingualManager.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

EXPOSE(FriendManager, changed, recommendation, friendCount, GetFriendListC2S,
       OperateFriendTopStatus, ShowFriendRecommend)

namespace {

constexpr const char* kRecommendation = "FriendRecommendNode";
constexpr float kBeforeRecommendation = 0.3f;

// One reply replaces the whole of friends_, so this request has to cover all friends at once.
// LookAfterwards relies on that too: whoever is absent from the reply counts as no friend.
wire::GetFriendlyList_C2S AllFriends() {
  wire::GetFriendlyList_C2S request;
  request.set_type(wire::ME_FOLLOW);
  request.set_current_page(1);
  request.set_limit(0);
  return request;
}
}  // namespace

void FriendManager::Init() {
  Listen<wire::GetFriendlyList_S2C>(this, &FriendManager::GetFriendListS2C);
  // Also when others add the user.
  Listen<wire::AddFriend_S2C>(this, &FriendManager::AddFriendResult);
  Listen<wire::FriendsRecommend_S2C>(this, &FriendManager::RecommendFriendListS2C);
  RuntimeTool::forgetUser.Add(this, [this](bool) { Forget(); });
}

void FriendManager::Forget() {
  friends_.clear();
  held_.Clear();
  recommendation.Clear();
  // Tells an empty list that is merely unknown from that of a user without friends.
  isKnown_ = false;
  // A pop-up that is still waiting would show the former user's recommendations.
  opening_.Stop();
  changed();
}

// The pointer leads into friends_ and holds only until the list changes; copy what is needed for
// longer.
const wire::FriendlyInfo* FriendManager::GetFriendInfoByUserId(const std::string& userId) const {
  const auto found = std::ranges::find(friends_, userId, &wire::FriendlyInfo::user_id);
  return found == friends_.end() ? nullptr : &*found;
}

std::vector<wire::FriendlyInfo> FriendManager::Friends() const {
  std::vector<wire::FriendlyInfo> friends = friends_;
  // Works on a copy, so friends_ keeps its order of arrival. With B and D pinned, A B C D becomes
  // B D A C, and loosening B later puts it back between A and C.
  std::ranges::stable_partition(friends, &wire::FriendlyInfo::is_top);
  return friends;
}

// ---- The list

Pending FriendManager::GetFriendListC2S() {
  return Request<wire::GetFriendlyList_S2C>(this, AllFriends(), &FriendManager::GetFriendListS2C);
}

void FriendManager::GetFriendListS2C(const wire::GetFriendlyList_S2C& reply) {
  isKnown_ = true;
  friends_.clear();
  // Looks in the list as built so far, so somebody who is sent twice is kept once, with the first
  // entry.
  for (const wire::FriendlyInfo& each : reply.friendly_info_list())
    if (!GetFriendInfoByUserId(each.user_id())) friends_.push_back(each);
  changed();
}

// ---- Adding, deleting, pinning

Pending FriendManager::AddTargetFriend(const std::string& friendUserId) {
  return AddTargetFriends({friendUserId});
}

Pending FriendManager::AddTargetFriends(const std::vector<std::string>& friendUserIds) {
  wire::AddFriend_C2S request;
  for (const std::string& id : friendUserIds) request.add_friend_user_id(id);
  return Request<wire::AddFriend_S2C>(this, request, &FriendManager::AddFriendResult,
                                      LookAfterwards(friendUserIds, true));
}

// Without an answer they may be friends all the same, or none any more.
std::function<Pending(const wire::CommonResult_S2C*)> FriendManager::LookAfterwards(
    std::vector<std::string> userIds, bool areFriends) {
  // Takes over the fetched list before it looks for anybody. When A and B were to be added and
  // only A is there, friendshipChanged is raised for A, no success is told and the result is
  // false. For a deletion, being absent is the success.
  const auto isDone = [this, userIds, areFriends](const wire::GetFriendlyList_S2C& reply) {
    GetFriendListS2C(reply);
    bool areAll = true;
    for (const std::string& id : userIds)
      if ((GetFriendInfoByUserId(id) != nullptr) == areFriends)
        friendshipChanged(id, areFriends);
      else
        areAll = false;
    if (areAll) TipManager::Toast(areFriends ? "351000680" : "350100145");
    return areAll;
  };
  return [this, isDone](const wire::CommonResult_S2C* refusal) {
    return LookWhether<wire::GetFriendlyList_S2C>(this, AllFriends(), isDone,
                                                  ServerErrors::Telling(refusal));
  };
}

void FriendManager::AddFriendResult(const wire::AddFriend_S2C& reply) {
  // Of those that were recommended nobody can be added.
  if (Node* node = NodeManager::GetNode(kRecommendation); node && reply.add_friend_result().empty())
    node->Close();
  for (const wire::AddFriendResult& result : reply.add_friend_result()) {
    if (!result.is_success()) {
      TipManager::Toast(result.fail_reason());
      continue;
    }
    const wire::FriendlyInfo& added = result.friendly_info();
    // Looked up anew for each result, because push_back may move the list and make an older
    // iterator invalid.
    const auto known = std::ranges::find(friends_, added.user_id(), &wire::FriendlyInfo::user_id);
    // Has added the user, who has not added them: the message centre tells of it.
    if (added.friendly_type() == wire::FOLLOW_ME && known == friends_.end()) continue;
    TipManager::Toast("351000680");
    // Without details the success can be told, but there is nobody to enter in the list.
    if (!result.has_friendly_info()) continue;
    const bool isOwn =
        added.friendly_type() == wire::ME_FOLLOW || added.friendly_type() == wire::FRIEND;
    // Somebody already known is replaced, not added twice: an entry of type ME_FOLLOW turns into
    // FRIEND this way once the other side follows too.
    if (known != friends_.end())
      *known = added;
    else if (isOwn)
      friends_.push_back(added);
    friendshipChanged(added.user_id(), true);
  }
  // Raised once after all results, so that pages don't refresh for each person.
  changed();
}

Pending FriendManager::DeleteTargetFriends(const std::vector<std::string>& friendUserIds) {
  wire::DelFriend_C2S request;
  for (const std::string& id : friendUserIds) request.add_friend_user_id(id);
  request.set_friendly_type(wire::ME_FOLLOW);
  return Request<wire::DelFriend_S2C>(this, request, &FriendManager::DeleteFriendResult,
                                      LookAfterwards(friendUserIds, false));
}

void FriendManager::DeleteFriendResult(const wire::DelFriend_S2C& reply) {
  if (!reply.is_success()) return TipManager::Toast("150500170");
  TipManager::Toast("350100145");
  // Goes by the ids that the server names, not by those that were asked for. Each is removed
  // before friendshipChanged, so listeners no longer find that friend.
  for (const std::string& id : reply.friend_user_id()) {
    std::erase_if(friends_, [&](const wire::FriendlyInfo& each) { return each.user_id() == id; });
    friendshipChanged(id, false);
  }
  changed();
}

Pending FriendManager::PinTargetFriend(const std::string& userId, bool isTop) {
  // Pinning and loosening use different message types with the same fields, hence one generic
  // lambda for both. `taken` only carries the type of the reply; it is null and never read.
  const auto ask = [&](auto request, auto taken) {
    request.set_user_id(userId);
    return Request<std::remove_pointer_t<decltype(taken)>>(
        this, request,
        [this, userId, isTop](const auto& reply) {
          if (!reply.result()) return ServerErrors::Show(reply.code());
          OperateFriendTopStatus(userId, isTop);
          TipManager::Toast(isTop ? "350100150" : "350100155");
        },
        &ServerErrors::Tell);
  };
  if (isTop)
    return ask(wire::RequestFriendTop_C2S(), static_cast<wire::RequestFriendTop_S2C*>(nullptr));
  return ask(wire::RequestFriendUnTop_C2S(), static_cast<wire::RequestFriendUnTop_S2C*>(nullptr));
}

void FriendManager::OperateFriendTopStatus(const std::string& userId, bool newTopStatus) {
  const auto found = std::ranges::find(friends_, userId, &wire::FriendlyInfo::user_id);
  // Nothing has changed for somebody who isn't in the list, so no event is raised.
  if (found == friends_.end()) return;
  found->set_is_top(newTopStatus);
  changed();
}

// ---- Recommendations

void FriendManager::RecommendAfter(wire::FriendsRecommendType occasion) {
  if (TypeInfo::ByName(kRecommendation))
    NodeManager::Open(std::string(kRecommendation) + ".RequestFriendRecommendNode", occasion);
}

Pending FriendManager::AskForRecommendation(wire::FriendsRecommendType occasion) {
  wire::FriendsRecommend_C2S request;
  request.set_friends_recommend_type(occasion);
  // Remembered when asking, not when the answer comes: DelayOpenRecommendNode compares it with the
  // panel that is on top by then.
  askedOn_ = NodeManager::GetLastNode();
  return Request<wire::FriendsRecommend_S2C>(this, request, &FriendManager::RecommendFriendListS2C);
}

void FriendManager::RecommendFriendListS2C(const wire::FriendsRecommend_S2C& reply) {
  // A page that has asked wants to know that there is nobody.
  if (reply.friends_recommend_type() == wire::USER_INITIATIVE_RECOMMEND) return recommended(reply);
  if (reply.friendly_info_list().empty()) return;
  switch (reply.friends_recommend_type()) {
    case wire::SECOND_LOGIN_RECOMMEND:
    case wire::DAILY_TRAIN_RECOMMEND:
    case wire::FIRST_VISIT_RANK:
      opening_ = Start(DelayOpenRecommendNode(reply));
      break;
    case wire::CHALLENGE_UP_RECOMMEND:
      // Replaces what was held before, so only the latest answer of this kind waits for
      // ShowFriendRecommend.
      held_ = reply;
      break;
    default:
      break;
  }
}

void FriendManager::ShowFriendRecommend() {
  if (held_.friendly_info_list().empty()) return;
  askedOn_ = NodeManager::GetLastNode();
  opening_ = Start(DelayOpenRecommendNode(held_));
}

// It follows what the app itself asks on the same occasion. Where the user has opened something
// else meanwhile, a game or a page, it is dropped.
Routine FriendManager::DelayOpenRecommendNode(wire::FriendsRecommend_S2C reply) {
  // `reply` is the routine's own copy, so it survives this even when it came from held_. Whatever
  // was held is dropped on the other occasions too.
  held_.Clear();
  co_await RuntimeTool::UntilSignedIn();
  // Waits at least once, then looks again every 0.3 seconds while one of the two is open: if it
  // closes after 1 second, the routine goes on at about 1.2.
  do co_await RealSeconds(kBeforeRecommendation);
  while (NodeManager::GetNode("DeepEvalGuideTipNode") || NodeManager::GetNode("AppCommentTipNode"));
  const auto& isBusy = MessageProcessor::isUserBusy;
  if ((isBusy && isBusy()) || !TypeInfo::ByName(kRecommendation)) co_return;
  const Node* top = NodeManager::GetLastNode();
  // Goes on when no panel is open, when the one where people were asked for is on top, or when a
  // main panel is.
  if (top && top != askedOn_.Get() && !top->IsMainPanel()) co_return;
  // Has to be in place before the pop-up opens, which reads it from here.
  recommendation = std::move(reply);
  NodeManager::OpenFloatNode(kRecommendation);
}
