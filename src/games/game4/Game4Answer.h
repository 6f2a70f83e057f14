#pragma once
#include <vector>

#include "engine/Engine.h"

namespace game4 {

// The numbers of a row or a column; it lights up while they are right.
class Game4Answer : public Component {
  COMPONENT(Game4Answer, Component)
 public:
  static constexpr float kCell = 102;  // that it is drawn for
  Ref<SceneObject> plate, select, AnswerTipsNode;

  void Show(const std::vector<int>& numbers, bool isRow);
  // True when the line has just become right.
  bool RepState(bool isCorrect);

 private:
  bool isCorrect_ = false, isEmpty_ = false;
};

}  // namespace game4
