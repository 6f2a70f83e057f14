#pragma once
#include "game/kit/GamePiece.h"

namespace game32 {

// A note of the score. The finger slides over it: touches go to the board.
class Game32Item : public GamePiece {
  COMPONENT(Game32Item, GamePiece)
 public:
  Ref<Image> icon;

  // In one of the colours that mean nothing.
  void Show(int note);
  void SetFound();
  unsigned Handles() const override { return 0; }

  // The picture of a note, on the page and above it.
  static void Draw(Image& icon, int note, SingleGameBase& game);
};

}  // namespace game32
