#pragma once
#include <string>

#include "eval/deep/EvaQuestionManager.h"

class DateTime;
class RowList;

// One question of the deep evaluation with its options. Nothing tells right from wrong.
class EvaQuestion : public Component {
  COMPONENT(EvaQuestion, Component)
 public:
  Ref<Text> QuestionText, title;
  Ref<RowList> abilities, TranAnswerParent;
  // Of the question, or of the game that comes.
  Ref<SceneObject> picture, GameDisplay, ConfirmBtn, chooseTxt;
  // Once: a flag for each option, an age, or a profession.
  Callback<const std::string&> answered;

  void OnWake() override;
  void SetData(const EvaQuestionEntity& entity);
  // From the right, and out to the left.
  void Enter();
  void Leave();
  // Takes no answer any more.
  void Finish() { isOpen_ = false; }

 private:
  void AnswerClick(int index);
  void ConfirmClick();
  void Pick();
  void SetProfession(int id);
  void SetBirthday(const DateTime& date);
  void SetPicked(const std::string& label, const std::string& answer);
  void Answer(const std::string& answer);
  void SetConfirmActive(bool isActive);
  std::string Flags() const;

  EvaQuestionEntity entity_;
  std::vector<bool> selected_;
  std::string picked_;
  int64_t birthday_ = 0;  // the one that was chosen
  bool isOpen_ = false;
  double readyAt_ = 0;
};
