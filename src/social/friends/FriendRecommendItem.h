#pragma once
#include "net/protocol/social.pb.h"
#include "share/UserRow.h"

class AddFriendButton;

// Somebody who is recommended, and a way to add them.
class FriendRecommendItem : public UserRow {
  COMPONENT(FriendRecommendItem, UserRow)
 public:
  Ref<AddFriendButton> btnAddFriend;

  void InitItem(const wire::FriendlyInfo& info);
  bool GetIsFriend() const;
};
