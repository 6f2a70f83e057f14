#include "social/friends/FriendListPnl.h"

#include "foundation/MultilingualManager.h"
#include "share/FriendManager.h"
#include "social/friends/DeleteFriendsBar.h"
#include "social/friends/FriendItem.h"

EXPOSE(FriendListPnl, rtfListParent, deletion, bottom, card, waiting, friendNumTxt,
       RefreshFriendList)

void FriendListPnl::OnStart() {
  FriendManager::Instance().changed.Add(this, &FriendListPnl::RefreshFriendList);
  deletion->changed.Add(this, [this] {
    for (SceneObject* row : rtfListParent->Rows()) row->Get<FriendItem>()->ShowChoice();
  });
  RefreshFriendList();
  (void)Start(AskUntilKnown());
}

void FriendListPnl::RefreshFriendList() {
  HOTFIX();
  const FriendManager& friends = FriendManager::Instance();
  const bool isKnown = friends.IsKnown();
  card->SetActive(isKnown);
  waiting->SetActive(!isKnown);
  if (!isKnown) return;
  rtfListParent->Show(friends.Friends(), &wire::FriendlyInfo::user_id, &FriendItem::Show);
  bottom->SetActive(friends.friendCount() > 0);
  friendNumTxt->SetText(MultilingualManager::Format("friends.count", friends.friendCount()));
}

Routine FriendListPnl::AskUntilKnown() {
  constexpr float kBetween = 2;
  FriendManager& friends = FriendManager::Instance();
  while (!friends.IsKnown()) {
    const Pending answer = friends.GetFriendListC2S();
    co_await Until([answer] { return answer.IsOver(); });
    if (!friends.IsKnown()) co_await RealSeconds(kBetween);
  }
}
