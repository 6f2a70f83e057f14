#pragma once
#include "game/kit/GamePiece.h"

namespace game21 {

// A cell of the map. The finger draws over it: touches go to the board.
class Game21Item : public GamePiece {
  COMPONENT(Game21Item, GamePiece)
 public:
  // The colour of the line that runs through it.
  Ref<Image> tint;

  void Show(int cell) {}
  // Without a colour it is empty.
  void SetLine(const engine::Color* color);
  // Still empty though all lines are joined: a hint.
  void Blink();
  unsigned Handles() const override { return 0; }
};

}  // namespace game21
