#pragma once
#include "game/kit/GamePiece.h"
#include "games/game43/Game43Rules.h"

namespace game43 {

// A garment in the water.
class Game43Item : public GamePiece {
  COMPONENT(Game43Item, GamePiece)
 public:
  Ref<Image> icon;
  Ref<SceneObject> washed, refused;  // a tick and a cross, until the foam comes
  int index = 0;                     // in the wave

  void Show(const Garment& garment);
  void PopIn(float delay);
  // A garment that has just been tapped takes no other tap for a second.
  void Lock();
  bool IsLocked() const { return Clock::Time() < lockedUntil_; }

 private:
  double lockedUntil_ = 0;
};

}  // namespace game43
