#pragma once
#include "engine/Engine.h"
#include "games/game18/Game18Rules.h"

namespace game18 {

// A cup or a stack of tyres.
class Game18Item : public Component {
  COMPONENT(Game18Item, Component)
 public:
  Game18ObstacleType obstacleType = Game18ObstacleType::Null;
  void Show(Game18ObstacleType type);
};

// A row across the two lanes of a runway.
class Game18ObstacleGroup : public Component {
  COMPONENT(Game18ObstacleGroup, Component)
 public:
  std::vector<Ref<Game18Item>> items;  // left and right; a taken cup is gone
  Lanes lanes{};
  void Show(const Lanes& row);
};

}  // namespace game18
