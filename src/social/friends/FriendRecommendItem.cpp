#include "social/friends/FriendRecommendItem.h"

#include "engine/controls/Button.h"
#include "social/friends/AddFriendButton.h"

EXPOSE(FriendRecommendItem, btnAddFriend, GetIsFriend, InitItem)

void FriendRecommendItem::InitItem(const wire::FriendlyInfo& info) {
  HOTFIX(info);
  Show(info.user_id(), info.nick(), info.sex(), info.head_img_url(),
       info.brain_active_rank_index());
  Get<Button>()->SetEnabled(opensProfile);
  btnAddFriend->Show(info.user_id(), info.is_follow());
}

bool FriendRecommendItem::GetIsFriend() const { return btnAddFriend->IsFriend(); }
