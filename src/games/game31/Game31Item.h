#pragma once
#include "game/kit/GamePiece.h"

namespace game31 {

enum class Game31InputType { Digit = 1, Back = 2, Clear = 3 };

// A key of the lock.
class Game31Item : public GamePiece {
  COMPONENT(Game31Item, GamePiece)
 public:
  Ref<Text> count;
  Ref<SceneObject> icon;
  Game31InputType inputType = Game31InputType::Digit;
  char digit = 0;

  void Show(Game31InputType type, char value);
};

// A window of the lock, with a digit, a shutter, and slats through which it is harder to read.
class Game31Window : public Component {
  COMPONENT(Game31Window, Component)
 public:
  Ref<Text> num;
  Ref<Image> pane;
  Ref<SceneObject> shutter, slats;

  void Show(char digit, bool isCovered);
  // The next digit comes here.
  void SetNext(bool isNext);
  void SetShut(bool isShut, float seconds);
};

}  // namespace game31
