#pragma once
#include "game/kit/GamePiece.h"
#include "games/game7/Game7Rules.h"

namespace game7 {

// A tile of the sea. The finger draws over it: touches go to the board.
class Game7Item : public GamePiece {
  COMPONENT(Game7Item, GamePiece)
 public:
  Ref<Image> water;
  Ref<SceneObject> waves, isle, rock;
  bool isBomb = false, isTarget = false;

  void Show(Cell cell);
  // Turns over: to its rock, or to the water and the islands.
  void Flip(bool isFront);
  // The course leads over it.
  void SetSelected(bool isSelected);
  // What lies here comes up.
  void Reveal();
  void SetStruck();
  unsigned Handles() const override { return 0; }

  static constexpr float kTurning = 0.3f;

 private:
  Routine Turn(bool isFront);

  Routine turning_;
};

}  // namespace game7
