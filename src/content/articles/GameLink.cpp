/*
 * Shows a game by its number; SingleGameManager supplies both picture and name.
 */
#include "content/articles/GameLink.h"

#include "game/play/SingleGameManager.h"

EXPOSE(GameLink, tile, picture, nameTxt, Show)

void GameLink::Show(int game) {
  SingleGameManager::ShowPicture(*tile, *picture, game);
  nameTxt->SetText(SingleGameManager::GetGameName(game));
}
