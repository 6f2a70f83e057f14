#pragma once
#include "game/kit/GamePiece.h"
#include "games/game4/Game4Rules.h"

namespace game4 {

// A spectator in the stand, who can raise a card. The finger draws over them: touches go to the
// board.
class Game4Grid : public GamePiece {
  COMPONENT(Game4Grid, GamePiece)
 public:
  Ref<Image> normal, select, locks, back;

  void Show(int cell);
  void SetState(GRIDSTATE state);
  // Under the finger.
  void SetPressed(bool isPressed);
  // The card turns over and shows the colour on its back.
  Routine Turn(engine::Color color, float delay);
  unsigned Handles() const override { return 0; }
};

}  // namespace game4
