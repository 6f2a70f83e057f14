#pragma once
#include "game/kit/GamePiece.h"
#include "games/game53/Game53Rules.h"

namespace game53 {

struct Game53ItemModel {
  Kind kind = Kind::Rock;
  int hits = 1;
};

// A meteorite or a capsule on its way down.
class Game53Item : public GamePiece {
  COMPONENT(Game53Item, GamePiece)
 public:
  // What points along the way.
  Ref<SceneObject> go;
  Ref<Image> tail, icon, parachute;
  Kind kind = Kind::Rock;
  int HP = 1;
  Way way;

  void Show(const Game53ItemModel& model);
  // Whether that was the last hit; else it shrinks.
  bool Hit();
  engine::Color Glow() const;
};

}  // namespace game53
