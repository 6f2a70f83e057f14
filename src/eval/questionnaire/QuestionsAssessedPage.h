#pragma once
#include "engine/controls/Toggle.h"
#include "engine/motion/Tween.h"
#include "eval/questionnaire/QuestionChain.h"
#include "net/protocol/evaluation.pb.h"
#include "ui/Page.h"

class DateTime;
class GrowBar;
class RowList;
class QuestionsAssessedPage;

// Sex, birthday and profession, the first time.
class QuestionUserInfoPnl : public Component {
  COMPONENT(QuestionUserInfoPnl, Component)
 public:
  Ref<Toggle> toggleMan, toggleWomen;
  // Birthday and profession, once the sex is known.
  Ref<SceneObject> ageObj, birthdayBtn, professionBtn;
  // The one takes the place of the other once all is known; until then a tap says what is missing.
  Ref<SceneObject> nextBtn, continueBtn;
  Ref<Text> birthdayText, profession;
  // With the age.
  Callback<int> finished;

  void OnWake() override;
  void SetBirthDay(const DateTime& date);
  void SetProfession(int professionId);

 private:
  void RefreshButtons();
  void NextBtnClick();
  void ContinueBtnClick();

  wire::SEX sex_ = wire::DEFAULT;
  int currentAge = -1, professionId_ = 0;
  int64_t birthday_ = 0;
};

// One question with its options. A single choice answers it at once.
class QuestionPnlItem : public Component {
  COMPONENT(QuestionPnlItem, Component)
 public:
  Ref<Image> questionIcon;
  Ref<Text> questionTitle, questionSubTitle;
  Ref<RowList> optionsGroup;
  // Its pale face, until enough is chosen; a tap then says how much is missing.
  Ref<SceneObject> btnSure;
  // The answer, a digit for each option, and the questions that follow from it.
  Callback<const wire::Answer&, const std::vector<int>&> finished;

  void OnWake() override;
  void InitQuestion(const QuestionModel& model);

 private:
  void SelectOption(int index);
  bool IsEnough() const;
  void Sure();
  Routine FinishAnswer();

  QuestionModel model_;
  std::vector<bool> selected_;
  std::vector<int> followUps_;
  double readyAt_ = 0;
  bool isFinished_ = false;
};

// What a new user is asked before the main page: who they are, and a few questions that follow from
// each other. All of it can be skipped.
class QuestionsAssessedPage : public Page {
  COMPONENT(QuestionsAssessedPage, Page)
 public:
  Ref<SceneObject> startPnl, btnStart, btnPass, assessingPanl;
  Ref<QuestionUserInfoPnl> questionUserInfoPanl;
  Ref<QuestionPnlItem> questionPnl;
  Ref<Image> finishRing;
  Ref<GrowBar> progress;

  void Init() override;
  bool IsWayOut() const override { return true; }

 private:
  void Show(const QuestionModel* question);
  void ChangeQuestion(const wire::Answer& answer, const std::vector<int>& followUps);
  void SendMessageReportAnswers();
  void ReportAnswers(const wire::ReportAnswers_S2C& reply);
  Tween Fill(float part, float seconds);
  Routine LateShowMainPage();
  static void OpenMainPage();

  QuestionChain chain_;
  wire::ReportAnswers_C2S resultAnswer;
  bool isReported_ = false;
  Tween filling_;
};
