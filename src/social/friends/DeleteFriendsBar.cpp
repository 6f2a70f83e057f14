#include "social/friends/DeleteFriendsBar.h"

#include <algorithm>

#include "foundation/MultilingualManager.h"
#include "share/FriendManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(DeleteFriendsBar, btnDeleteFriends, chosenTxt, IsOpen, IsChosen, Choose, ClickDeleteFriends)

void DeleteFriendsBar::OnWake() {
  PointerListener::Get(btnDeleteFriends)->onClick.Add(this, [this] { ClickDeleteFriends(); });
  FriendManager::Instance().friendshipChanged.Add(this,
                                                  [this](const std::string& userId, bool isFriend) {
                                                    if (!isFriend && IsChosen(userId))
                                                      Choose(userId, false);
                                                    // The last of those that were to go.
                                                    if (!isFriend && deleteFriendList.empty())
                                                      Close();
                                                  });
}

bool DeleteFriendsBar::IsChosen(const std::string& userId) const {
  return std::ranges::find(deleteFriendList, userId) != deleteFriendList.end();
}

void DeleteFriendsBar::Choose(const std::string& userId, bool isChosen) {
  std::erase(deleteFriendList, userId);
  if (isChosen) deleteFriendList.push_back(userId);
  Refresh();
}

void DeleteFriendsBar::Refresh() {
  chosenTxt->SetText(MultilingualManager::Format("friends.delete", deleteFriendList.size()));
  btnDeleteFriends->SetInteractable(!deleteFriendList.empty());
}

void DeleteFriendsBar::ClickDeleteFriends() {
  HOTFIX();
  const bool isOne = deleteFriendList.size() == 1;
  const auto* only =
      isOne ? FriendManager::Instance().GetFriendInfoByUserId(deleteFriendList[0]) : nullptr;
  const std::string question =
      only ? MultilingualManager::Format("friends.removeOne", only->nick())
           : MultilingualManager::Format("150500100", deleteFriendList.size());
  TipManager::OpenTip(TipType::ChooseTip, question, 0, Bind(this, &DeleteFriendsBar::Delete));
  TipManager::NameSure("friends.remove");
}

// Those that the server keeps stay chosen.
void DeleteFriendsBar::Delete() {
  if (!deleteFriendList.empty())
    btnDeleteFriends->WaitFor(FriendManager::Instance().DeleteTargetFriends(deleteFriendList));
}

void DeleteFriendsBar::Open() {
  PopUp::Open();
  isOpen_ = true;
  Refresh();
  changed();
}

void DeleteFriendsBar::Close() {
  if (!std::exchange(isOpen_, false)) return;
  PopUp::Close();
  deleteFriendList.clear();
  changed();
}
