#pragma once
#include "engine/Engine.h"

namespace game31 {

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
