#pragma once
#include <string>

#include "engine/Engine.h"

// An option of a question, in the questionnaire and in the deep evaluation.
//
//   <Use name="row" template="Prefab/Eval/Answer"/>
class QuestionAnswerItem : public Component {
  COMPONENT(QuestionAnswerItem, Component)
 public:
  // An empty box says that this can be chosen, an arrow that it opens a choice.
  Ref<Image> ground, tick, box, arrow;
  Ref<Text> answerTxt1;
  void Init(const std::string& textId, bool isSelected);
  void SetSelected(bool isSelected);
  void ShowAsDoor(bool isDoor);
};
