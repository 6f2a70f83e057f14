#pragma once
#include "game/kit/GamePiece.h"
#include "games/game23/Game23Rules.h"

namespace game23 {

struct Game23ItemModel {
  BarrierType barrierType = BarrierType::None;
  bool isTarget = false;
};

// A cell of the maze. Nobody touches it: the arrows steer.
class Game23Item : public GamePiece {
  COMPONENT(Game23Item, GamePiece)
 public:
  Ref<SceneObject> rightPath, mist, hole, home, light;
  bool isTarget = false;

  void Show(const Game23ItemModel& model);
  // What it held has happened.
  void Spend();
  // The door of home lights up.
  void Lighten();
  // It belongs to the way, which is shown from cell to cell.
  void ShowRightWay(float delay);
  unsigned Handles() const override { return 0; }
};

}  // namespace game23
