#include "game/ready/ScientificresearchItem.h"

#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "share/Ability.h"
#include "ui/PointerListener.h"

EXPOSE(ScientificresearchItem, gameId, isAdd, ground, icon, gameName)

void ScientificresearchItem::OnStart() {
  HOTFIX();
  ground->SetColor(
      Ability::Of(std::atoi(SingleGameManager::GetGameAbilityId(gameId).c_str())).boardTop);
  icon->SetSprite(SingleGameManager::GetGameIcon(gameId));
  const std::string lead =
      isAdd ? MultilingualManager::GetTextDescribeFromId("462300010") : std::string();
  gameName->SetText(lead + SingleGameManager::GetGameName(gameId));
  PointerListener::SetClick(&Host(), this, [this] {
    GameReadyNode::OpenGameReadyNode(wire::TEST_GAME, wire::GAME_TYPE_NORMAL, gameId);
  });
}
