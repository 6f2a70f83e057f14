/*
 * Puts food pictures on the tiles of the shelf and, through ShowFood, into pans and onto orders;
 * the food's number is part of the sprite's name.
 */
#include "games/game47/Game47FoodItem.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game47 {

EXPOSE(Game47FoodItem, Id, food, Init, Refuse)

void Game47FoodItem::Init(int id) {
  HOTFIX(id);
  Id = id;
  food->SetSprite(Game().GetSpriteByDefaultAB("food" + std::to_string(id)));
}

// Shakes the picture for 4 * 0.05 = 0.2 s and ends at position zero, which therefore has to be its
// place of rest.
void Game47FoodItem::Refuse() {
  constexpr float kStep = 0.05f;
  Tween::Position(food->Host(), {10, 0}, kStep)
      .Then(Tween::Position(food->Host(), {-10, 0}, kStep))
      .Then(Tween::Position(food->Host(), {6, 0}, kStep))
      .Then(Tween::Position(food->Host(), {}, kStep));
}

// The parent has to hang below a game, which makes the picture and finds its sprite.
Image& ShowFood(SceneObject& parent, int id, Vec2 place, float scale) {
  auto* game = parent.GetAbove<SingleGameBase>();
  SceneObject& made = game->Make("Game47Food", &parent);
  made.SetPosition(place);
  made.SetScale(scale);
  auto& image = *made.Get<Image>();
  image.SetSprite(game->GetSpriteByDefaultAB("food" + std::to_string(id)));
  return image;
}

}  // namespace game47
