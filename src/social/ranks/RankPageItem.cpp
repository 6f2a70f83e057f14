/*
 * Shows one list of ranks, chosen by a type and an id, and keeps each reply under that pair so
 * that going back to a list has something to draw at once. Init draws what is kept and asks the
 * server where nothing is kept or the list is of the match; Ask stores the reply and passes it to
 * RefreshRankList. When only the user's data change, ShowRows draws the rows again by itself.
 */
#include "social/ranks/RankPageItem.h"

#include <algorithm>

#include "account/UserInfoModel.h"
#include "engine/controls/ScrollView.h"
#include "net/MessageProcessor.h"
#include "share/FriendManager.h"
#include "social/ranks/RankClassifyPage.h"
#include "social/ranks/RankInfoItem.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(RankPageItem, rankListParent, selfRankItem, view, card, foot, noRank, silence, btnFriends,
       noRankTxt, btnShare, Init, RefreshRankList)

void RankPageItem::OnWake() {
  PointerListener::Get(btnFriends)->onClick.Add(this, [] { NodeManager::OpenNode("FriendNode"); });
  FriendManager::Instance().friendshipChanged.Add(this, [this](const std::string&, bool) {
    // A changed friendship makes the kept lists among friends stale. They are dropped here and
    // asked for again when next shown; the one on screen is asked for at once.
    std::erase_if(known_, [](const auto& list) {
      return IsAmongFriends(static_cast<wire::RankType>(list.first.first));
    });
    if (IsAmongFriends(rankType_) && rankId_ >= 0) SendMessageRankList();
  });
  UserInfoModel::Instance().userInfoChange.Add(this, [this](UserInfoModel&) {
    if (const wire::RankList_S2C* list = List()) ShowRows(*list);
  });
}

void RankPageItem::Init(wire::RankType rankType, int rankId) {
  HOTFIX(rankType, rankId);
  rankType_ = rankType;
  rankId_ = rankId;
  const auto known = known_.find({rankType, rankId});
  if (known != known_.end()) RefreshRankList(known->second);
  if (known == known_.end() || IsMatch(rankType)) SendMessageRankList();
}

void RankPageItem::WaitFor(RankClassifyPage& lists) {
  // With -1 a change of friendships sends no request until Init brings a real id.
  rankId_ = -1;
  ShowOnly(nullptr);
  silence->Start(&lists, &RankClassifyPage::AskForGames);
}

void RankPageItem::SendMessageRankList() {
  // Answered without a request: the empty reply leads to noRank. RefreshRankList switches the foot
  // on, so it can go off only afterwards.
  if (!rankId_ && IsOfGames(rankType_)) {
    RefreshRankList({});
    return foot->SetActive(false);
  }
  const bool isKnown = known_.contains({rankType_, rankId_});
  // A kept list stays on screen while its successor is on the way.
  if (!isKnown) ShowOnly(nullptr);
  silence->Start(this, &RankPageItem::Ask, isKnown);
}

Pending RankPageItem::Ask() {
  constexpr int kMost = 100, kMostInMatch = 10;
  wire::RankList_C2S request;
  request.set_rank_type(rankType_);
  request.set_rank_id(rankId_);
  request.set_page(1);
  request.set_page_count(IsMatch(rankType_) ? kMostInMatch : kMost);
  return Request<wire::RankList_S2C>(this, request, [this](const wire::RankList_S2C& reply) {
    // Kept under the pair that the reply names; List() finds it as long as that is the pair asked
    // for.
    known_[{reply.rank_type(), reply.rank_id()}] = reply;
    RefreshRankList(reply);
  });
}

const wire::RankList_S2C* RankPageItem::List() const {
  const auto known = known_.find({rankType_, rankId_});
  return known == known_.end() ? nullptr : &known->second;
}

int RankPageItem::FirstInSight() const {
  const float top = view->WorldRect().Top();
  // Rows run downwards, so the number of tops above the view's edge is the index of the first
  // uncut row: with rows 0 to 2 above it and row 3 level with it, 3.
  return static_cast<int>(std::ranges::count_if(
      rankListParent->Rows(), [&](SceneObject* row) { return row->WorldRect().Top() > top; }));
}

void RankPageItem::ShowOnly(SceneObject* shown) {
  // With nullptr nothing matches, so all three go off and the share button with them.
  for (const auto& each : {view, foot, noRank}) each->SetActive(each == shown);
  if (btnShare) btnShare->SetActive(view == shown);
}

void RankPageItem::RefreshRankList(const wire::RankList_S2C& reply) {
  HOTFIX(reply);
  // Init comes here too with a kept list, so a wait begun for another one has to end.
  silence->End();
  ShowOnly(reply.ranks().empty() ? noRank.Get() : view.Get());
  foot->SetActive(true);
  const bool isAlone = IsAmongFriends(rankType_) && !FriendManager::Instance().friendCount();
  btnFriends->SetActive(isAlone);
  // isAlone is tested first because it is a special case of the lists among friends.
  noRankTxt->SetTextId(isAlone                                 ? "ranks.alone"
                       : IsAmongFriends(rankType_)             ? "300100014"
                       : rankType_ == wire::BRAIN_ACTIVE_TODAY ? "200200465"
                       : rankType_ == wire::BRAIN_ACTIVE_WEEK  ? "200200470"
                                                               : "300100016");
  ShowRows(reply);
  view->Get<ScrollView>()->SetPosition({0, 1});
}

void RankPageItem::ShowRows(const wire::RankList_S2C& list) {
  rankListParent->Show(
      list.ranks(), &wire::RankInfo::user_id,
      [this](RankInfoItem& row, const wire::RankInfo& info) { row.Init(info, rankType_); });
  selfRankItem->Init(list.current_user(), rankType_);
}
