#pragma once
#include "ui/Node.h"

class CommonAnimation;

// Three, two, one, before every play.
class GameStartCountDownNode : public Node {
  COMPONENT(GameStartCountDownNode, Node)
 public:
  Ref<Text> text;
  Ref<SceneObject> content;
  Ref<CommonAnimation> timerAnim, endAnim;  // of each number, and after the last one
  int countDownTime = 3;

  // The action runs once it is through; at once when there is no such panel.
  static void OpenCountDown(Action endAction);
  void StartCountDown();
  void TimeAction();
};
