#include "social/friends/FriendItem.h"

#include "engine/controls/Button.h"
#include "foundation/MultilingualManager.h"
#include "social/friends/AddFriendButton.h"
#include "social/friends/DeleteFriendsBar.h"
#include "social/friends/FriendListPnl.h"
#include "ui/PointerListener.h"

EXPOSE(FriendItem, displayId, btnAddFriend, pinMark, choice, deleteTip, list)

void FriendItem::OnWake() {
  UserRow::OnWake();
  if (!list) return Get<Button>()->SetEnabled(false);  // a tap opens nothing
  PointerListener* listener = PointerListener::Get(this);
  listener->onDown.Add(this, [this] { isLongPress = false; });
  listener->onClick.Add(this, &FriendItem::ClickItem);
  listener->onLongPress.Add(this, &FriendItem::SelectDelete);
}

void FriendItem::Show(const wire::FriendlyInfo& info) {
  HOTFIX(info);
  UserRow::Show(info.user_id(), info.nick(), info.sex(), info.head_img_url(),
                info.brain_active_rank_index());
  displayId->SetText(MultilingualManager::Format("900600131", info.display_id()));
  displayId->SetActive(!list);
  btnAddFriend->SetActive(!list);
  btnAddFriend->Show(info.user_id(), info.is_follow());
  pinMark->SetActive(list && info.is_top());
  ShowChoice();
}

void FriendItem::ShowChoice() {
  const bool isChoosing = list && list->deletion->IsOpen();
  opensProfile = list && !isChoosing;
  choice->SetActive(isChoosing);
  deleteTip->SetActive(isChoosing && list->deletion->IsChosen(UserId()));
}

// The click that ends the long press changes nothing.
void FriendItem::ClickItem() {
  if (!list->deletion->IsOpen() || std::exchange(isLongPress, false)) return;
  list->deletion->Choose(UserId(), !list->deletion->IsChosen(UserId()));
  ShowChoice();
}

void FriendItem::SelectDelete() {
  if (list->deletion->IsOpen()) return;
  isLongPress = true;
  list->deletion->Choose(UserId(), true);
  list->deletion->Open();
}
