/*
 * Windows over a result that offer to share it. `OnStart` binds the button to the `ShareBtnClick`
 * of the window at hand and closes the window afterwards. The failure window shares a link, while
 * the other two fill the card of the result node above them. `SetInfo` has to run before the grade
 * window shares, since it prepares the text for the card.
 */
#include "game/settle/ShareWindow.h"

#include <cmath>

#include "engine/services/Preferences.h"
#include "foundation/AudioManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/MultilingualManager.h"
#include "game/GameEvents.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/settle/GameSettleNode.h"
#include "game/settle/ShareCard.h"
#include "net/protocol/games.pb.h"
#include "share/Ability.h"
#include "share/FriendManager.h"
#include "share/ShareNode.h"
#include "ui/PointerListener.h"

EXPOSE(ShareWindow, ShareBtn, titleTxt, describeTxt, ShareBtnClick)
EXPOSE(ChallengeFailedSharePnl, ShareCondition)
EXPOSE(ChallengeCompleteSharePnl)
EXPOSE(DifficultUpGradeTips, SetInfo)

void ShareWindow::OnStart() {
  PopUp::OnStart();
  PointerListener::SetClick(ShareBtn, this, [this] {
    ShareBtnClick();
    Close();
  });
}

// The window has to sit under a `GameSettleNode`, which owns the card.
ShareCard& ShareWindow::Card() const { return *Host().GetAbove<GameSettleNode>()->shareCard; }

bool ChallengeFailedSharePnl::ShareCondition(const std::string& gameId, int curSeriesFailedCount) {
  HOTFIX_STATIC_RESULT(gameId, curSeriesFailedCount);
  const std::string key = "SeriesFailed" + gameId;
  // The stored count is the one at which this was last true. Starting from 0, failures 1 and 2
  // give false, 3 gives true and is stored, and 6 is the next. A pass stores 0, so that counting
  // starts over.
  const bool isShown = curSeriesFailedCount - engine::Preferences::GetInt(key) >= 3;
  if (isShown || curSeriesFailedCount == 0) engine::Preferences::SetInt(key, curSeriesFailedCount);
  return isShown;
}

void ChallengeFailedSharePnl::ShareBtnClick() {
  HOTFIX();
  ShareNode::OpenSharePanelForUrl("ShareChallengeFailedSharePnl", "450200081",
                                  ConstantUtils::WebAdd(), "460600175");
}

void ChallengeCompleteSharePnl::Open() {
  HOTFIX();
  describeTxt->SetText(MultilingualManager::Format("461300060", SingleGameManager::GetGameName()));
  ShareWindow::Open();
  // Raised whenever this window opens, so opening it is what announces the passed level.
  GameEvents::lastLevelPassed(SingleGameManager::Instance().singleGameRootNode->Common().gameId);
}

void ChallengeCompleteSharePnl::ShareBtnClick() {
  HOTFIX();
  const std::string name = SingleGameManager::GetGameName();
  // The empty value hides the number on the card.
  Card().Share("ShareChallengeCompleteSharePnl", "trophy",
               SingleGameManager::GetAbility().Name() + "-" + name, "",
               MultilingualManager::Format("461300060", name));
}

void DifficultUpGradeTips::SetInfo(const wire::UnlockGameHard& grade) {
  HOTFIX(grade);
  const std::string label = MultilingualManager::Format(
      "settle.grade", MultilingualManager::GetTextDescribeFromId(grade.name()));
  // Kept for the card, without the colour tags that the title puts around the same label.
  grade_ = MultilingualManager::Format("settle.myGrade", label);
  titleTxt->SetText(
      MultilingualManager::Format("700100262", "<color=#4F5DFF>" + label + "</color>"));
  // Rounds to a whole number; in the default rounding mode halves go to the even one, so 62.5
  // gives 62.
  describeTxt->SetText(
      MultilingualManager::Format("700100263", static_cast<int>(std::nearbyint(grade.progress()))));
}

// People to play with are asked for now, and shown after a later result.
void DifficultUpGradeTips::Open() {
  HOTFIX();
  ShareWindow::Open();
  AudioManager::Instance().PlayTempSound("UnLockNewHard");
  FriendManager::RecommendAfter(wire::CHALLENGE_UP_RECOMMEND);
}

void DifficultUpGradeTips::ShareBtnClick() {
  HOTFIX();
  Card().Share("ShareDifficultUpGrade", "medal", SingleGameManager::GetGameName(), "", grade_);
}
