#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"
#include "ui/WaitingButton.h"

// People to add, as they pop up after a training or a visit of the ranks. `FriendManager` opens it
// when they have come and nothing else goes on.
class FriendRecommendNode : public Node {
  COMPONENT(FriendRecommendNode, Node)
 public:
  Ref<Text> TextTitle;
  Ref<RowList> TransListParent;
  Ref<SceneObject> view;
  Ref<WaitingButton> BtnAddAllFriend;

  // Nothing as long as the user is still led through the app.
  static void RequestFriendRecommendNode(wire::FriendsRecommendType type);

  void Init() override;
  void Open() override;
  void AddAllFriendsClick();

 private:
  std::vector<std::string> Strangers() const;
  void CloseWhenDone();
  Routine DelayClose();
  Routine closing_;
};
