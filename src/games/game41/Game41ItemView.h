#pragma once
#include "game/kit/GamePiece.h"
#include "games/game41/Game41Rules.h"

namespace game41 {

// A wooden block with its piece of the groove.
class Game41ItemView : public GamePiece {
  COMPONENT(Game41ItemView, GamePiece)
 public:
  Ref<Image> groundImage;  // what turns
  Ref<SceneObject> arcs;   // seen while it does

  static constexpr float kRotateTime = 0.3f;

  // As it lies in the finished way.
  void Show(const Game41ItemModel& model);
  // A quarter further.
  void ClickRotate();
  // The short way round.
  void TurnTo(int rotateNumber, float seconds);

 private:
  void Turn(float seconds);
  int turns_ = 0;  // since it was made
};

}  // namespace game41
