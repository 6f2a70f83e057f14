/*
 * Shows a row of cups and tyres by giving each lane's item its type, picture and place.
 */
#include "games/game18/Game18ObstacleGroup.h"

#include "game/kit/SingleGameBase.h"

namespace game18 {

EXPOSE(Game18Item, obstacleType, Show)
EXPOSE(Game18ObstacleGroup, items, Show)

void Game18Item::Show(Game18ObstacleType type) {
  HOTFIX(type);
  obstacleType = type;
  SetActive(type != Game18ObstacleType::Null);
  // A free lane needs no picture.
  if (!Host().ActiveSelf()) return;
  auto& game = *Host().GetAbove<SingleGameBase>();
  auto* image = Get<Image>();
  image->SetSprite(game.GetSpriteByDefaultAB(type == Game18ObstacleType::Gold ? "cup" : "tyres"));
  image->SetNativeSize();
}

void Game18ObstacleGroup::Show(const Lanes& row) {
  HOTFIX(row);
  lanes = row;
  // The runway spaces its rows by this same height.
  Host().SetHeight(kRowHeight);
  const float aside = Host().Width() / 4;
  for (size_t lane = 0; lane < lanes.size(); ++lane) {
    // Fails when the row has fewer items than lanes.
    items.at(lane)->Show(lanes[lane]);
    items[lane]->Host().SetPosition({lane == 0 ? -aside : aside, 0});
  }
}

}  // namespace game18
