/*
 * Selection switches ground, tick and bold text together, while box and arrow exclude each other,
 * so SetSelected and ShowAsDoor don't disturb one another.
 */
#include "eval/questionnaire/QuestionAnswerItem.h"

EXPOSE(QuestionAnswerItem, ground, tick, box, arrow, answerTxt1)

void QuestionAnswerItem::Init(const std::string& textId, bool isSelected) {
  answerTxt1->SetTextId(textId);
  SetSelected(isSelected);
}

void QuestionAnswerItem::SetSelected(bool isSelected) {
  ground->SetActive(isSelected);
  tick->SetActive(isSelected);
  answerTxt1->SetBold(isSelected);
}

void QuestionAnswerItem::ShowAsDoor(bool isDoor) {
  box->SetActive(!isDoor);
  arrow->SetActive(isDoor);
}
