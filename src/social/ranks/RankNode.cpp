/*
 * Makes one kind of ranks out of two choices: world or friends, and abilities or games.
 * BigTabClick reads both and hands the kind to rankClassifyPage, which answers through `chosen`,
 * so that rankPageItem loads that list, or through `asking`, so that it waits for the list of
 * games. The node also shares what is on show and gives two hints, one after the other.
 */
#include "social/ranks/RankNode.h"

#include "foundation/MultilingualManager.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "share/FriendManager.h"
#include "share/ShareNode.h"
#include "social/ranks/RankClassifyPage.h"
#include "social/ranks/RankPageItem.h"
#include "social/ranks/RankShareCard.h"
#include "ui/PointerListener.h"
#include "ui/PopUp.h"

EXPOSE(RankNode, tabWorld, tabFriends, btnSwitch, btnShare, switchTxt, switchPnl, switchPnlMask,
       brainTab, challengeTab, rankClassifyPage, rankPageItem, shareCard, refreshGuideIKnowObj,
       IKnowBtn, chooseFriendRankObj, BigTabClick, PrintScreenAndShare, RefreshGuideObjStatus)

void RankNode::Init() {
  HOTFIX();
  Node::Init();
  rankPageItem->btnShare = btnShare;
  // Both listeners must be there before the first BigTabClick, because Show may raise either event
  // before it returns.
  rankClassifyPage->chosen.Add(
      this, [this](wire::RankType type, int id) { rankPageItem->Init(type, id); });
  rankClassifyPage->asking.Add(this, [this] { rankPageItem->WaitFor(*rankClassifyPage); });
  for (const auto& tab : {tabWorld, tabFriends})
    tab->onChanged.Add(this, [this](bool isOn) {
      // The tab that goes off is ignored, or one change would load the lists twice.
      if (isOn) BigTabClick();
    });
  PointerListener::Get(btnSwitch)->onClick.Add(this, [this] {
    switchPnl->Open();
    NewGuideManager::Instance().GuideOver(wire::GUID_CHOOSE_FRIEND_RANK);
  });
  PointerListener::Get(switchPnlMask)->onClick.Add(this, [this] { switchPnl->Close(); });
  PointerListener::Get(brainTab)->onClick.Add(this, [this] { GoBy(false); });
  PointerListener::Get(challengeTab)->onClick.Add(this, [this] { GoBy(true); });
  PointerListener::Get(btnShare)->onClick.Add(this, &RankNode::PrintScreenAndShare);
  PointerListener::Get(IKnowBtn)->onClick.Add(
      this, [] { NewGuideManager::Instance().GuideOver(wire::GUID_RANK_LIST_I_KNOW); });
  // Finishing one step may make the next hint due, so both are worked out again.
  GameEvents::noviceStepDone.Add(this, [this](wire::GuidEnum) { RefreshGuideObjStatus(); });
}

void RankNode::Open() {
  HOTFIX();
  Node::Open();
  RefreshGuideObjStatus();
  BigTabClick();
}

// Who has just looked at the others may want to have some of them as friends.
void RankNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  Node::Close(isActiveClose);
  FriendManager::RecommendAfter(wire::FIRST_VISIT_RANK);
}

void RankNode::GoBy(bool isGames) {
  // World and friends each remember their own choice, with the bool as index: choosing games among
  // friends leaves the world at abilities. It is stored before BigTabClick reads it.
  isOfGames_[tabFriends->IsOn()] = isGames;
  switchPnl->Close();
  BigTabClick();
}

void RankNode::BigTabClick() {
  HOTFIX();
  const bool isAmongFriends = tabFriends->IsOn(), isOfGames = isOfGames_[isAmongFriends];
  switchTxt->SetTextId(isOfGames ? "ranks.games" : "ranks.brain");
  brainTab->Need("mark").SetActive(!isOfGames);
  challengeTab->Need("mark").SetActive(isOfGames);
  // With friends on and games chosen this is GAME_FRIENDS; with both off it is BRAIN_WORLD.
  rankClassifyPage->Show(isAmongFriends ? isOfGames ? wire::GAME_FRIENDS : wire::BRAIN_FRIENDS
                         : isOfGames    ? wire::GAME_WORLD
                                        : wire::BRAIN_WORLD);
}

void RankNode::PrintScreenAndShare() {
  HOTFIX();
  // Put together from what is on show: the group, the text that BigTabClick gave the switch, and
  // the marked tab. The last part is empty when no tab is marked.
  const std::string name = MultilingualManager::GetTextDescribeFromId(
                               tabFriends->IsOn() ? "ranks.friends" : "ranks.world") +
                           " · " + switchTxt->GetText() + " · " + rankClassifyPage->ChosenName();
  // When the card can't be shown, nothing is shared.
  if (!shareCard->Show(name, *rankPageItem)) return;
  ShareNode::ShareScreen("ShareRankNode", &shareCard->Host(), "450200020", "450200021");
}

void RankNode::RefreshGuideObjStatus() {
  HOTFIX();
  const NewGuideManager& guides = NewGuideManager::Instance();
  const bool isKnown = guides.IsPlayed(wire::GUID_RANK_LIST_I_KNOW);
  refreshGuideIKnowObj->SetActive(!isKnown);
  // The second hint waits until the first is done, and appears only for users with at least one
  // friend who haven't opened the switch yet.
  chooseFriendRankObj->SetActive(isKnown && !guides.IsPlayed(wire::GUID_CHOOSE_FRIEND_RANK) &&
                                 FriendManager::Instance().friendCount() > 0);
}
