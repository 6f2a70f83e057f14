#include "social/friends/FriendRecommendBigNode.h"

#include "share/FriendManager.h"
#include "social/friends/FriendRecommendItem.h"

EXPOSE(FriendRecommendBigNode, TransListParent, card, silence)

void FriendRecommendBigNode::Init() {
  HOTFIX();
  Node::Init();
  FriendManager::Instance().recommended.Add(this, &FriendRecommendBigNode::LoadList);
}

void FriendRecommendBigNode::RequestData() {
  Node::RequestData();
  if (!isLoaded_) silence->Start(this, &FriendRecommendBigNode::Ask);
}

Pending FriendRecommendBigNode::Ask() {
  return FriendManager::Instance().AskForRecommendation(wire::USER_INITIATIVE_RECOMMEND);
}

void FriendRecommendBigNode::LoadList(const wire::FriendsRecommend_S2C& reply) {
  isLoaded_ = true;
  silence->End();
  card->SetActive(true);
  TransListParent->Show(reply.friendly_info_list(), &wire::FriendlyInfo::user_id,
                        &FriendRecommendItem::InitItem);
}
