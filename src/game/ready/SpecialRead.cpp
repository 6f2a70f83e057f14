#include "game/ready/SpecialRead.h"

#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"

EXPOSE(SpecialRead, noteTxt, OpenAnim, CloseClick)

void SpecialRead::OpenAnim() {
  HOTFIX();
  const int gameId = GameReadyNode::gameReadyDataModel->gameId;
  const std::string own = "game" + std::to_string(gameId) + ".note";
  noteTxt->SetText(MultilingualManager::IsContainsLauguageId(own)
                       ? MultilingualManager::GetTextDescribeFromId(own)
                       : SingleGameManager::GetGameIntroduce(gameId));
  Open();
}
