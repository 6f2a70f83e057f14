#pragma once
#include <string>

#include "engine/Engine.h"

// An option of a question, in the questionnaire and in the deep evaluation.
//
//   <Use name="row" template="Prefab/Eval/Answer"/>
class QuestionAnswerItem : public Component {
  COMPONENT(QuestionAnswerItem, Component)
 public:
  Ref<Image> ground, tick;
  Ref<Text> answerTxt1;
  void Init(const std::string& textId, bool isSelected);
  void SetSelected(bool isSelected);
};
