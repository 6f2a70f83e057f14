#pragma once
#include "game/kit/GamePiece.h"

namespace game47 {

// A food on the shelf.
class Game47FoodItem : public GamePiece {
  COMPONENT(Game47FoodItem, GamePiece)
 public:
  int Id = 0;
  Ref<Image> food;

  void Init(int id);
  // No pan takes it now.
  void Refuse();
};

// A food's picture, as it lies in a pan or stands on an order.
Image& ShowFood(SceneObject& parent, int id, Vec2 place, float scale);

}  // namespace game47
