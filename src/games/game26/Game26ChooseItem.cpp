/*
 * Shows a plant by its number and keeps that number: 3 picks the sprite `plant3`.
 */
#include "games/game26/Game26ChooseItem.h"

#include "game/kit/SingleGameBase.h"

namespace game26 {

EXPOSE(Game26ChooseItem, itemSprit, plant, Show)

void Game26ChooseItem::Show(int model) {
  HOTFIX(model);
  plant = model;
  itemSprit->SetSprite(Game().GetSpriteByDefaultAB("plant" + std::to_string(plant)));
}

}  // namespace game26
