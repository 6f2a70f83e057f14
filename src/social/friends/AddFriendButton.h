#pragma once
#include <string>

#include "ui/WaitingButton.h"

// Makes somebody a friend, and gives way to a word once they are one, wherever they were added.
//
//   <Use name="btnAddFriend" template="Prefab/Social/AddFriend" right="0"/>
//
//   btnAddFriend->Show(person.user_id(), person.is_follow());
class AddFriendButton : public Component {
  COMPONENT(AddFriendButton, Component)
 public:
  Ref<WaitingButton> addBtn;
  Ref<SceneObject> addedBtn;

  void Show(const std::string& userId, bool isFriend);
  bool IsFriend() const { return isFriend_; }
  void OnWake() override;

 private:
  void SetButtonState(bool isFriend);
  std::string userId_;
  bool isFriend_ = false;
};
