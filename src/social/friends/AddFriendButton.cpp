#include "social/friends/AddFriendButton.h"

#include "share/FriendManager.h"
#include "ui/PointerListener.h"

EXPOSE(AddFriendButton, addBtn, addedBtn, Show, IsFriend)

void AddFriendButton::OnWake() {
  PointerListener::Get(addBtn)->onClick.Add(
      this, [this] { addBtn->WaitFor(FriendManager::Instance().AddTargetFriend(userId_)); });
  FriendManager::Instance().friendshipChanged.Add(this,
                                                  [this](const std::string& userId, bool isFriend) {
                                                    if (userId == userId_) SetButtonState(isFriend);
                                                  });
}

void AddFriendButton::Show(const std::string& userId, bool isFriend) {
  HOTFIX(userId, isFriend);
  userId_ = userId;
  SetButtonState(isFriend);
}

void AddFriendButton::SetButtonState(bool isFriend) {
  isFriend_ = isFriend;
  addBtn->SetActive(!isFriend);
  addedBtn->SetActive(isFriend);
}
