#pragma once
#include "engine/controls/ScrollView.h"
#include "ui/RowList.h"
#include "ui/WaitingPage.h"

class DeleteFriendsBar;

// The user's friends, the pinned ones first, and how many there are.
class FriendListPnl : public Component {
  COMPONENT(FriendListPnl, Component)
 public:
  Ref<ScrollView> view;
  Ref<RowList> rtfListParent;
  Ref<DeleteFriendsBar> deletion;
  Ref<SceneObject> bottom, card;
  Ref<WaitingPage> silence;
  Ref<Text> friendNumTxt;

  void RefreshFriendList();
  void OnStart() override;

 private:
  Pending Ask();
  void ShowChoices();
};
