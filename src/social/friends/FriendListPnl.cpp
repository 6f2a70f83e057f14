#include "social/friends/FriendListPnl.h"

#include "foundation/MultilingualManager.h"
#include "share/FriendManager.h"
#include "social/friends/DeleteFriendsBar.h"
#include "social/friends/FriendItem.h"

EXPOSE(FriendListPnl, view, rtfListParent, deletion, bottom, card, silence, friendNumTxt,
       RefreshFriendList)

void FriendListPnl::OnStart() {
  FriendManager::Instance().changed.Add(this, &FriendListPnl::RefreshFriendList);
  deletion->changed.Add(this, &FriendListPnl::ShowChoices);
  RefreshFriendList();
  // What is known may be from days ago: names, faces, and who wears the ring of the match.
  silence->Start(this, &FriendListPnl::Ask, FriendManager::Instance().IsKnown());
}

// The list ends above the bar, which covers nobody, least of all who was just chosen.
void FriendListPnl::ShowChoices() {
  view->Host().Pin(0, 0, 0, deletion->IsOpen() ? deletion->Host().Height() : 0);
  for (SceneObject* row : rtfListParent->Rows()) {
    auto* item = row->Get<FriendItem>();
    item->ShowChoice();
    if (deletion->IsChosen(item->UserId())) view->BringIntoSight(*row, true);
  }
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
