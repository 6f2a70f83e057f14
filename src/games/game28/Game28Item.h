#pragma once
#include "game/kit/GamePiece.h"

namespace game28 {

// A pea with its number. Fingers mean the edges between peas, so touches go to the board.
class Game28Item : public GamePiece {
  COMPONENT(Game28Item, GamePiece)
 public:
  Ref<SceneObject> pea;  // what sinks onto its shade
  Ref<Image> ball, shade, shine;
  Ref<Text> numText;

  void Show(int num);
  // The number can be read from then on.
  void Reveal(float delay);
  void SetLook(bool isInPod, bool isLit);
  void Press(bool isDown);
  void Hop(float delay);
  void Shake();
  unsigned Handles() const override { return 0; }

 private:
  bool isInPod_ = false;
};

}  // namespace game28
