/*
 * Asks for recommended people, shows them as rows and closes once each row is a friend.
 * FriendManager stands between this and the server: Open takes the recommendation that it holds,
 * and its changed event calls CloseWhenDone, which looks through the rows again.
 */
#include "social/friends/FriendRecommendNode.h"

#include "game/teaching/NewGuideManager.h"
#include "share/FriendManager.h"
#include "social/friends/FriendRecommendItem.h"
#include "ui/PointerListener.h"

EXPOSE(FriendRecommendNode, TextTitle, TransListParent, view, BtnAddAllFriend,
       RequestFriendRecommendNode, AddAllFriendsClick)

namespace {
// With fewer, each is quickly added alone.
constexpr size_t kEnoughForAll = 6;
}  // namespace

void FriendRecommendNode::RequestFriendRecommendNode(wire::FriendsRecommendType type) {
  HOTFIX_STATIC(type);
  const NewGuideManager& guides = NewGuideManager::Instance();
  // Both guides must have been played. Until then the request is dropped, not put off.
  if (guides.IsPlayed(wire::GUID_PLAY_GAME) && guides.IsPlayed(wire::GUID_TRAINING))
    FriendManager::Instance().AskForRecommendation(type);
}

void FriendRecommendNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(BtnAddAllFriend)
      ->onClick.Add(this, &FriendRecommendNode::AddAllFriendsClick);
  FriendManager::Instance().changed.Add(this, &FriendRecommendNode::CloseWhenDone);
}

void FriendRecommendNode::Open() {
  HOTFIX();
  Node::Open();
  // Taking the recommendation out leaves an empty one behind, so a second opening doesn't show the
  // same people. With nobody in it the node closes before rows are built.
  const auto shown = std::exchange(FriendManager::Instance().recommendation, {});
  if (shown.friendly_info_list().empty()) return Close(false);
  switch (shown.friends_recommend_type()) {
    case wire::DAILY_TRAIN_RECOMMEND:
      TextTitle->SetTextId("351000729");
      break;
    case wire::FIRST_VISIT_RANK:
    case wire::CHALLENGE_UP_RECOMMEND:
      TextTitle->SetTextId("351000731");
      break;
    default:
      break;
  }
  TransListParent->Show(shown.friendly_info_list(), &wire::FriendlyInfo::user_id,
                        &FriendRecommendItem::InitItem);
  const size_t count = TransListParent->Rows().size();
  BtnAddAllFriend->SetActive(count >= kEnoughForAll);
  // More than these are scrolled to.
  constexpr size_t kSeen = 6;
  // Nine rows get the height of six; four rows get the height of four, and the button for all is
  // hidden.
  view->SetHeight(TransListParent->row->Size().y * static_cast<float>(std::min(count, kSeen)));
}

std::vector<std::string> FriendRecommendNode::Strangers() const {
  std::vector<std::string> ids;
  // The names of the rows are the ids to add, so Open has to go on keying them by user_id.
  for (SceneObject* row : TransListParent->Rows())
    if (!row->Get<FriendRecommendItem>()->GetIsFriend()) ids.push_back(row->Name());
  return ids;
}

void FriendRecommendNode::AddAllFriendsClick() {
  HOTFIX();
  const auto strangers = Strangers();
  if (strangers.empty()) return CloseWhenDone();
  BtnAddAllFriend->WaitFor(FriendManager::Instance().AddTargetFriends(strangers));
}

void FriendRecommendNode::CloseWhenDone() {
  // The event can come again during the delay; the routine that runs is then left alone.
  if (Strangers().empty() && !closing_.IsRunning()) closing_ = Start(DelayClose());
}

// The last row is seen as added.
Routine FriendRecommendNode::DelayClose() {
  co_await RealSeconds(0.5);
  Close(true);
}
