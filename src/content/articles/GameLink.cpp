#include "content/articles/GameLink.h"

#include "game/play/SingleGameManager.h"
#include "share/Ability.h"

EXPOSE(GameLink, tile, picture, nameTxt, Show)

void GameLink::Show(int game) {
  tile->SetColor(SingleGameManager::GetAbility(game).tint);
  picture->SetSprite(SingleGameManager::GetGameIcon(game));
  nameTxt->SetText(SingleGameManager::GetGameName(game));
}
