#include "game/settle/ChallengeFailedTips.h"

#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"

EXPOSE(ChallengeFailedTips, FailedTipTxt, SetData)

bool ChallengeFailedTips::SetData(int gameId) {
  HOTFIX_RESULT(gameId);
  const JsonData tips =
      BundleManager::Instance().GetCommonJsonData("GameFailedTipsConfig", "CommonResources");
  const std::string id = tips.FindRow("GameId", std::to_string(gameId)).TryGetString("TipLanId");
  SetActive(!id.empty());
  FailedTipTxt->SetText(id.empty() ? id : MultilingualManager::GetTextDescribeFromId(id));
  return !id.empty();
}
