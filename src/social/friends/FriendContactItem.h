#pragma once
#include "net/protocol/social.pb.h"
#include "share/UserRow.h"

class AddFriendButton;
class WaitingButton;

// Somebody from the address book: to be added when they use the app, else to be invited.
class FriendContactItem : public UserRow {
  COMPONENT(FriendContactItem, UserRow)
 public:
  Ref<AddFriendButton> btnAddFriend;
  Ref<WaitingButton> InviteBtn;
  Ref<SceneObject> InvitedBtn;

  void InitItem(const wire::ContactItem& contact);
  void InviteBtnClick();
  // Nobody is invited twice.
  void ShowInvited();
  void OnWake() override;

 private:
  std::string _phoneNum;
};
