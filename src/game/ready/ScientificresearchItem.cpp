#include "game/ready/ScientificresearchItem.h"

#include "foundation/MultilingualManager.h"
#include "game/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "ui/PointerListener.h"

EXPOSE(ScientificresearchItem, gameId, isAdd, icon, gameName)

void ScientificresearchItem::OnStart() {
  HOTFIX();
  icon->SetSprite(SingleGameManager::GetGameIcon(gameId));
  const std::string lead =
      isAdd ? MultilingualManager::GetTextDescribeFromId("462300010") : std::string();
  gameName->SetText(lead + SingleGameManager::GetGameName(gameId));
  PointerListener::SetClick(&Host(), this, [this] {
    GameReadyNode::OpenGameReadyNode(wire::TEST_GAME, wire::GAME_TYPE_NORMAL, gameId);
  });
}
