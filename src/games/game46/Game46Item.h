#pragma once
#include "game/kit/GamePiece.h"

namespace game46 {

// A piece of the bar; its label lies above the icing.
class Game46Item : public GamePiece {
  COMPONENT(Game46Item, GamePiece)
 public:
  void Show(int cell) {}
};

// Icing over the pieces of one share.
class Game46Icing : public Component {
  COMPONENT(Game46Icing, Component)
 public:
  enum class Look { Drawn, Plain, Right };

  // The middles of the pieces, in their order, seen from this object.
  void Lay(const std::vector<Vec2>& places, float size, int color, Look look);

 private:
  void Spread(const std::vector<Vec2>& places, float size, Vec2 shift, const engine::Color& color);
};

}  // namespace game46
