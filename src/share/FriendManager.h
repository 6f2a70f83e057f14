#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"

namespace wire {
class CommonResult_S2C;
}

// The friends of the signed-in user. The only place that asks for them, adds and deletes; pages
// read the list and hear of changes:
//
//   FriendManager& friends = FriendManager::Instance();
//   friends.changed.Add(this, &FriendNode::Refresh);
//   btnAdd->WaitFor(friends.AddTargetFriend(userId));
//   if (const wire::FriendlyInfo* known = friends.GetFriendInfoByUserId(userId)) …
class FriendManager : public Component {
  COMPONENT(FriendManager, Component)
 public:
  MANAGER(FriendManager)

  // The list is another one, or somebody in it has changed.
  Event<> changed;
  // Somebody has become a friend, or is none any more. `changed` follows.
  Event<const std::string&, bool> friendshipChanged;
  // People for the page that has asked for them.
  Event<const wire::FriendsRecommend_S2C&> recommended;
  // What the pop-up of recommendations shows; it takes them when it opens.
  wire::FriendsRecommend_S2C recommendation;

  // With the other managers, at the start of the app.
  void Init();
  // The pinned ones first, both groups in the order in which they came.
  std::vector<wire::FriendlyInfo> Friends() const;
  int friendCount() const { return static_cast<int>(friends_.size()); }
  // False until the server has told them once.
  bool IsKnown() const { return isKnown_; }
  // Null when it is no friend.
  const wire::FriendlyInfo* GetFriendInfoByUserId(const std::string& userId) const;

  Pending GetFriendListC2S();
  Pending AddTargetFriend(const std::string& friendUserId);
  Pending AddTargetFriends(const std::vector<std::string>& friendUserIds);
  Pending DeleteTargetFriends(const std::vector<std::string>& friendUserIds);
  Pending PinTargetFriend(const std::string& userId, bool isTop);
  // The server has pinned or loosened somebody.
  void OperateFriendTopStatus(const std::string& userId, bool newTopStatus);

  // On an occasion for company: people may pop up, unless the user is still led through the app.
  static void RecommendAfter(wire::FriendsRecommendType occasion);
  // Asks in any case; most answers open the pop-up by themselves.
  Pending AskForRecommendation(wire::FriendsRecommendType occasion);
  // What a new level has brought was held back until now.
  void ShowFriendRecommend();

 private:
  void GetFriendListS2C(const wire::GetFriendlyList_S2C& reply);
  void AddFriendResult(const wire::AddFriend_S2C& reply);
  std::function<Pending(const wire::CommonResult_S2C*)> LookAfterwards(
      std::vector<std::string> userIds, bool areFriends);
  void DeleteFriendResult(const wire::DelFriend_S2C& reply);
  void RecommendFriendListS2C(const wire::FriendsRecommend_S2C& reply);
  Routine DelayOpenRecommendNode(wire::FriendsRecommend_S2C reply);
  void Forget();

  std::vector<wire::FriendlyInfo> friends_;  // in the order in which they came
  wire::FriendsRecommend_S2C held_;
  Ref<Node> askedOn_;  // the panel where people were asked for
  Routine opening_;
  bool isKnown_ = false;
};
