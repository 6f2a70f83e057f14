#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"
#include "ui/WaitingPage.h"

// People who are about as good as the user, to be added or looked at.
class FriendRecommendBigNode : public Node {
  COMPONENT(FriendRecommendBigNode, Node)
 public:
  Ref<RowList> TransListParent;
  Ref<SceneObject> card;
  Ref<WaitingPage> silence;

  void Init() override;
  void RequestData() override;

 private:
  void LoadList(const wire::FriendsRecommend_S2C& reply);
  Pending Ask();
  bool isLoaded_ = false;
};
