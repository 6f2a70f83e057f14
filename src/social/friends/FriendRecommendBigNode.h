#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/RowList.h"

// People who are about as good as the user, to be added or looked at.
class FriendRecommendBigNode : public Node {
  COMPONENT(FriendRecommendBigNode, Node)
 public:
  Ref<RowList> TransListParent;
  Ref<SceneObject> card, silence, btnAgain;

  void Init() override;
  void RequestData() override;

 private:
  void LoadList(const wire::FriendsRecommend_S2C& reply);
  Routine Ask();
  bool isLoaded_ = false;
};
