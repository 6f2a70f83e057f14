#pragma once
#include <array>

#include "engine/motion/Tween.h"
#include "game/kit/GamePiece.h"

namespace game36 {

// A leaf with a number, or nothing where the owl sits.
class Game36Item : public GamePiece {
  COMPONENT(Game36Item, GamePiece)
 public:
  Ref<Text> text;
  Ref<Image> leaf, ring;
  // Where a mistake gets its sign.
  Ref<SceneObject> corner;
  int itemNum = 0;

  void Show(int number);
  // Every second leaf looks the other way.
  void Turn(bool isLeft);
  // A ring for a moment, and the leaf's colour for as long as the number is marked.
  void Mark(bool isRight);
  // Once over all leaves at the end.
  void Shine(float delay);

 private:
  void Tint(const char* leafColor, const char* textColor, float delay, float seconds);

  std::array<Tween, 2> fading_;
};

}  // namespace game36
