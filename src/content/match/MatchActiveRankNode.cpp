/*
 * Shows the ranks of the match, by day or by week, under a title that fits. OpenMatchActiveRank
 * opens the page and remembers the type; a choice in the classify page then decides which list the
 * rank page shows. A hint for newcomers stays until its guide step counts as played.
 */
#include "content/match/MatchActiveRankNode.h"

#include "foundation/EternalGameObject.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "social/ranks/RankClassifyPage.h"
#include "social/ranks/RankPageItem.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(MatchActiveRankNode, titleText, timeText, rankClassifyPage, rankPageItem,
       rankRefreshGuideIKnowObj, IKnowBtn, OpenMatchActiveRank, RefreshGuideObjStatus)

void MatchActiveRankNode::OpenMatchActiveRank(wire::RankType rankType) {
  HOTFIX_STATIC(rankType);
  auto* node = NodeManager::OpenNode<MatchActiveRankNode>();
  if (!node) return;
  const bool isWeek = rankType == wire::BRAIN_ACTIVE_WEEK;
  node->titleText->SetTextId(isWeek ? "200200240" : "200200230");
  node->timeText->SetTextId(isWeek ? "200200450" : "200200440");
  // Kept for the new day, when Init's listener needs to know what to show again.
  node->rankType_ = rankType;
  node->rankClassifyPage->Show(rankType);
  node->RefreshGuideObjStatus();
}

void MatchActiveRankNode::Init() {
  HOTFIX();
  Node::Init();
  rankClassifyPage->chosen.Add(
      this, [this](wire::RankType type, int id) { rankPageItem->Init(type, id); });
  // On tablets it goes on beside the column, up to the edge.
  SceneObject& days = rankClassifyPage->Host();
  days.Pin(days.Pinned().left, 0, days.Pinned().top, NAN);
  // The type is read when the day changes, not when the listener is added, so it is that of the
  // latest opening.
  EternalGameObject::Instance().newDay.Add(this, [this] { rankClassifyPage->Show(rankType_); });
  PointerListener::Get(IKnowBtn)->onClick.Add(
      this, [] { NewGuideManager::Instance().GuideOver(wire::GUID_RANK_REFRESH_CYCLE); });
  // The click above only ends the step. The hint itself is looked at again here, whichever step
  // was done.
  GameEvents::noviceStepDone.Add(this, [this](wire::GuidEnum) { RefreshGuideObjStatus(); });
}

void MatchActiveRankNode::RefreshGuideObjStatus() {
  HOTFIX();
  rankRefreshGuideIKnowObj->SetActive(
      !NewGuideManager::Instance().IsPlayed(wire::GUID_RANK_REFRESH_CYCLE));
}
