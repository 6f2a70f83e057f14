#include "social/friends/FriendRecommendBigNode.h"

#include "share/FriendManager.h"
#include "social/friends/FriendRecommendItem.h"
#include "ui/LoadingPnl.h"
#include "ui/PointerListener.h"

EXPOSE(FriendRecommendBigNode, TransListParent, card, silence, btnAgain)

void FriendRecommendBigNode::Init() {
  HOTFIX();
  Node::Init();
  FriendManager::Instance().recommended.Add(this, &FriendRecommendBigNode::LoadList);
  PointerListener::Get(btnAgain)->onClick.Add(this, &FriendRecommendBigNode::RequestData);
}

void FriendRecommendBigNode::RequestData() {
  Node::RequestData();
  if (!isLoaded_) (void)Start(Ask());
}

Routine FriendRecommendBigNode::Ask() {
  silence->SetActive(false);
  const Pending answer =
      FriendManager::Instance().AskForRecommendation(wire::USER_INITIATIVE_RECOMMEND);
  LoadingPnl::WaitFor(answer);
  co_await Until([answer] { return answer.IsOver(); });
  co_await NextFrame();  // it is over just before it is heard
  silence->SetActive(!isLoaded_);
}

void FriendRecommendBigNode::LoadList(const wire::FriendsRecommend_S2C& reply) {
  isLoaded_ = true;
  silence->SetActive(false);
  card->SetActive(true);
  TransListParent->Show(reply.friendly_info_list(), &wire::FriendlyInfo::user_id,
                        &FriendRecommendItem::InitItem);
}
