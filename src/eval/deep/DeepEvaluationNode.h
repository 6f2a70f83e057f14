#pragma once
#include <optional>
#include <string>
#include <vector>

#include "eval/deep/DeepEvaluationManager.h"
#include "eval/deep/EvaQuestionManager.h"
#include "eval/deep/EvaluationScore.h"
#include "game/GameEvents.h"
#include "ui/Page.h"

class DeepEvalTimer;
class EvaQuestion;
class GrowBar;
class WaitingButton;

class DeepEvaluationPage : public Page {
  COMPONENT(DeepEvaluationPage, Page)
 public:
  static void OpenPage();
};

// The door: take the evaluation, or see its report.
class DeepEvaMenuPanel : public Component {
  COMPONENT(DeepEvaMenuPanel, Component)
 public:
  Ref<WaitingButton> JoinBtn, ViewReportBtn;

  // One who takes it again joins, whatever the server knows.
  void Refresh(bool isAgain);
};

// The questions, one after the other: while one leaves, the next one comes.
class DeepEvaPanel : public Component {
  COMPONENT(DeepEvaPanel, Component)
 public:
  Ref<SceneObject> btnBack;
  Ref<GrowBar> EvaProgressBar;
  Ref<DeepEvalTimer> timer;
  Ref<EvaQuestion> question1, question2;

  void Clear();
  EvaQuestion& ShowNextQuestion(const EvaQuestionEntity& entity);
  EvaQuestion& GetCurQuestion() { return *(isSecond_ ? question2 : question1); }

 private:
  bool isSecond_ = true;
};

// The deep evaluation: a menu, then questions and games in one go, then the report. Whoever leaves
// meanwhile loses the answers.
class DeepEvaluationNode : public Node {
  COMPONENT(DeepEvaluationNode, Node)
 public:
  Ref<DeepEvaMenuPanel> MenuPanel;
  Ref<DeepEvaPanel> EvalPanel;
  Ref<SceneObject> AnimPanel;
  Ref<Image> finishRing;

  // Where it leads back to: the user's own tab, or the programmes.
  static void OpenNode(bool isContinueEvaluation, bool isMainMyPanelEnter);

  void Init() override;
  void Close(bool isActiveClose = true) override;
  void OnDestroy() override;
  void StartEvaluation();
  void AgainEvaluation();
  // Of the question that is shown.
  void AnswerQuestion(const std::string& answer);
  void TimeEndAnswerQuestion();

 private:
  void AskForStatus();
  void ShowPanel(const SceneObject& shown);
  void GameOver(const GameEvents::Evaluated& result);
  Routine Evaluate();
  Routine Ask(EvaQuestionEntity entry);
  Routine Play(EvaQuestionEntity entry);
  Routine Finish();
  void AskAgain(const wire::CommonResult_S2C* refusal);
  void Leave();

  EvaluationScore score_;
  JsonData order_;
  std::vector<DeepAnswer> answers_;
  std::vector<DeepGame> games_;
  std::optional<std::string> answer_;
  bool isGameOver_ = false, isAgain_ = false, isSent_ = false;
  Routine running_;
};
