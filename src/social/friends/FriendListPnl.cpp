#include "social/friends/FriendListPnl.h"

#include "foundation/MultilingualManager.h"
#include "share/FriendManager.h"
#include "social/friends/DeleteFriendsBar.h"
#include "social/friends/FriendItem.h"

EXPOSE(FriendListPnl, rtfListParent, deletion, bottom, card, silence, friendNumTxt,
       RefreshFriendList)

void FriendListPnl::OnStart() {
  FriendManager::Instance().changed.Add(this, &FriendListPnl::RefreshFriendList);
  deletion->changed.Add(this, [this] {
    for (SceneObject* row : rtfListParent->Rows()) row->Get<FriendItem>()->ShowChoice();
  });
  RefreshFriendList();
  // What is known may be from days ago: names, faces, and who wears the ring of the match.
  silence->Start(this, &FriendListPnl::Ask, FriendManager::Instance().IsKnown());
}

Pending FriendListPnl::Ask() { return FriendManager::Instance().GetFriendListC2S(); }

void FriendListPnl::RefreshFriendList() {
  HOTFIX();
  const FriendManager& friends = FriendManager::Instance();
  const bool isKnown = friends.IsKnown();
  card->SetActive(isKnown);
  if (!isKnown) return;
  silence->End();
  rtfListParent->Show(friends.Friends(), &wire::FriendlyInfo::user_id, &FriendItem::Show);
  bottom->SetActive(friends.friendCount() > 0);
  friendNumTxt->SetText(MultilingualManager::Format("friends.count", friends.friendCount()));
}
