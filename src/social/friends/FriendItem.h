#pragma once
#include "net/protocol/social.pb.h"
#include "share/UserRow.h"

class AddFriendButton;
class FriendListPnl;

// Somebody on the friends page: a friend, whom a long press chooses for deletion, or somebody who
// was found, with their number and a way to add them.
class FriendItem : public UserRow {
  COMPONENT(FriendItem, UserRow)
 public:
  Ref<Text> displayId;
  Ref<AddFriendButton> btnAddFriend;
  Ref<SceneObject> pinMark;
  // The ring to tick while friends are chosen, and its tick.
  Ref<SceneObject> choice, deleteTip;
  // None where people were found.
  Optional<FriendListPnl> list;

  void Show(const wire::FriendlyInfo& info);
  void ShowChoice();
  void OnWake() override;

 private:
  void ClickItem();
  void SelectDelete();
  bool isLongPress = false;
};
