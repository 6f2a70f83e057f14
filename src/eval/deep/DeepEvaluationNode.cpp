/*
 * Leads through the deep evaluation: a menu, the questions and games, then a counting animation
 * until the report is there. Evaluate is a routine that takes the entries one after another
 * through Ask or Play and ends in Finish. It waits on answer_, isGameOver_ and isSent_, which the
 * callbacks of questions, games and the manager set; each is reset before the step that waits for
 * it. IsInEvaluation holds from the start until the user leaves or the report opens, and decides
 * how closing behaves and whether a game is a warm-up.
 */
#include "eval/deep/DeepEvaluationNode.h"

#include <cmath>

#include "engine/motion/Tween.h"
#include "eval/deep/DeepEvalReportNode.h"
#include "eval/deep/DeepEvalTimer.h"
#include "eval/deep/EvaQuestion.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "game/play/SingleGameManager.h"
#include "game/teaching/GameTeachingNode.h"
#include "net/ServerErrors.h"
#include "ui/GrowBar.h"
#include "ui/PageManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"
#include "ui/WaitingButton.h"

EXPOSE(DeepEvaluationPage, OpenPage)
EXPOSE(DeepEvaMenuPanel, JoinBtn, ViewReportBtn)
EXPOSE(DeepEvaPanel, btnBack, EvaProgressBar, timer, question1, question2)
EXPOSE(DeepEvaluationNode, MenuPanel, EvalPanel, AnimPanel, finishRing, OpenNode, StartEvaluation,
       AgainEvaluation, AnswerQuestion, TimeEndAnswerQuestion, Evaluate, Ask, Play, Finish)

namespace {

using Kind = EvaQuestionEntity::Kind;
DeepEvaluationManager& Manager() { return DeepEvaluationManager::Instance(); }

// An answer is seen before the next question comes; so is the end of a game.
constexpr double kSeen = 0.5, kGameSeen = 1;
constexpr float kCounting = 4, kCounted = 0.5f;

// Nothing takes the place of what somebody is asked, or of a game's menu.
bool IsUndisturbed() { return !TipManager::IsUserAsked() && !NodeManager::GetNode("GameMenuNode"); }

}  // namespace

void DeepEvaluationPage::OpenPage() { DeepEvaluationNode::OpenNode(false, false); }

// ---- The door

void DeepEvaMenuPanel::Refresh(bool isAgain) {
  // When the evaluation is to be repeated, the existing report must not hide the button that
  // starts it.
  const bool isDone = Manager().status.has_report() && !isAgain;
  JoinBtn->Host().SetActive(!isDone);
  ViewReportBtn->Host().SetActive(isDone);
}

// ---- The questions

void DeepEvaPanel::Clear() {
  for (EvaQuestion* question : {question1.Get(), question2.Get()})
    question->Host().SetActive(false);
  // ShowNextQuestion flips this before it fills a question, so the first one always lands on the
  // same side.
  isSecond_ = true;
  EvaProgressBar->SetPart(0);
  timer->RestartTimer(0);
}

EvaQuestion& DeepEvaPanel::ShowNextQuestion(const EvaQuestionEntity& entity) {
  // The two questions take turns, so that the old one can leave while the new one enters. After
  // Clear there is none to leave.
  if (GetCurQuestion().IsActive()) GetCurQuestion().Leave();
  isSecond_ = !isSecond_;
  GetCurQuestion().Enter();
  GetCurQuestion().SetData(entity);
  return GetCurQuestion();
}

// ---- The panel

void DeepEvaluationNode::OpenNode(bool isContinueEvaluation, bool isMainMyPanelEnter) {
  HOTFIX_STATIC(isContinueEvaluation, isMainMyPanelEnter);
  // When an evaluation is continued, the way back chosen at its beginning stays.
  if (!isContinueEvaluation) DeepEvaluationManager::IsMainMyPanelEnter = isMainMyPanelEnter;
  if (auto* page = PageManager::Instance().OpenPage<DeepEvaluationPage>())
    page->OpenNode<DeepEvaluationNode>();
}

void DeepEvaluationNode::Init() {
  HOTFIX();
  Node::Init();
  UIUtils::ShowWhole(Host());
  score_.questions =
      CommonConfigManager::GetCacheData(ConfigConstantUtils::DepthEvaluationQuestionConfig);
  score_.grades = CommonConfigManager::GetCacheData("InDepthEvaluationGrade");
  score_.percentages = CommonConfigManager::GetCacheData("InDepthEvaluationPercentageValueConfig");
  order_ = CommonConfigManager::GetCacheData(ConfigConstantUtils::DepthEvaluationOrderConfig);
  GameEvents::evaluationGameOver.Add(this, &DeepEvaluationNode::GameOver);
  // The game is ended in any case; the evaluation is left only if one is running.
  GameEvents::evaluationLeft.Add(this, [this] {
    SingleGameManager::Instance().GameExit(false);
    if (DeepEvaluationManager::IsInEvaluation) Leave();
  });
  // Passes isAgain_, or a status that arrives late would put the report button back during a
  // repetition.
  Manager().statusChanged.Add(this, [this] { MenuPanel->Refresh(isAgain_); });
  Manager().sent.Add(this, [this] { isSent_ = true; });
  Manager().failed.Add(this, &DeepEvaluationNode::AskAgain);
  PointerListener::Get(EvalPanel->btnBack)->onClick.Add(this, [this] { Close(); });
  PointerListener::SetClick(MenuPanel->JoinBtn, this, &DeepEvaluationNode::StartEvaluation);
  PointerListener::SetClick(MenuPanel->ViewReportBtn, this, [] { DeepEvalReportNode::OpenNode(); });
  ShowPanel(MenuPanel->Host());
  // Shows what is known so far; the answer to the request below refreshes it.
  MenuPanel->Refresh(false);
  AskForStatus();
}

// Goes through SendKept, so that a record left from an earlier time is delivered before the
// buttons can be used.
void DeepEvaluationNode::AskForStatus() {
  const Pending status = Manager().SendKept();
  MenuPanel->JoinBtn->WaitFor(status);
  MenuPanel->ViewReportBtn->WaitFor(status);
}

void DeepEvaluationNode::ShowPanel(const SceneObject& shown) {
  for (SceneObject* panel : {&MenuPanel->Host(), &EvalPanel->Host(), AnimPanel.Get()})
    panel->SetActive(panel == &shown);
}

// The back key and the buttons; while it runs, leaving is asked about.
void DeepEvaluationNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  if (!isActiveClose) return Node::Close(false);
  if (!DeepEvaluationManager::IsInEvaluation) return Leave();
  // While the result is being counted, the back key does nothing.
  if (!EvalPanel->IsActive()) return;
  TipManager::OpenTip(TipType::ChooseTip, "700101100", 0, Bind(this, &DeepEvaluationNode::Leave));
  TipManager::NameSure("game.menu.leave");
}

void DeepEvaluationNode::OnDestroy() {
  // Covers the ways in which the panel goes without Leave or Finish.
  DeepEvaluationManager::IsInEvaluation = false;
  Node::OnDestroy();
}

void DeepEvaluationNode::Leave() {
  // Stopped first, so that no further question or game comes up behind the main page. A record
  // already handed to Report is kept by the manager.
  running_.Stop();
  Manager().ExitEvaluation();
}

void DeepEvaluationNode::AgainEvaluation() {
  isAgain_ = true;
  ShowPanel(MenuPanel->Host());
  MenuPanel->Refresh(true);
}

// ---- The evaluation

void DeepEvaluationNode::StartEvaluation() {
  HOTFIX();
  // A second click must not start a second run beside the first.
  if (running_.IsRunning()) return;
  // There may be a report, which nobody takes again unawares.
  if (!Manager().isKnown) {
    ServerErrors::Tell(nullptr);
    return AskForStatus();
  }
  DeepEvaluationManager::IsInEvaluation = true;
  answers_.clear();
  // Drops the games of an abandoned run but keeps the warm-ups played before, which go into the
  // record too.
  std::erase_if(games_, [](const DeepGame& game) { return !game.isWarmUp; });
  EvalPanel->Clear();
  ShowPanel(EvalPanel->Host());
  running_ = Start(Evaluate());
}

Routine DeepEvaluationNode::Evaluate() {
  HOTFIX_ROUTINE();
  const auto entries =
      EvaQuestionManager::GenerateQuestionList(score_.questions, order_, Random::Main());
  for (size_t i = 0; i < entries.size(); ++i) {
    if (entries[i].QueType == Kind::Game)
      co_await Play(entries[i]);
    else
      co_await Ask(entries[i]);
    // Counts finished entries: after the fifth of twenty the bar is at 0.25.
    EvalPanel->EvaProgressBar->Grow(static_cast<float>(i + 1) / static_cast<float>(entries.size()));
  }
  co_await Finish();
}

Routine DeepEvaluationNode::Ask(EvaQuestionEntity entry) {
  HOTFIX_ROUTINE(entry);
  // There is no limit until an answer is recorded. Previews aren't recorded, so the first question
  // after one is untimed as well.
  const bool isFirst = answers_.empty();
  // Otherwise the wait below would end at once with the previous answer.
  answer_.reset();
  EvalPanel->timer->RestartTimer(isFirst ? 0 : entry.Timer);
  EvaQuestion& question = EvalPanel->ShowNextQuestion(entry);
  question.answered = Bind(this, &DeepEvaluationNode::AnswerQuestion);
  co_await Until([this] { return answer_ || EvalPanel->timer->IsOver(); });
  const int seconds = EvalPanel->timer->Stop();
  // Sets an answer as well, so that answer_ has a value from here on.
  if (!answer_) TimeEndAnswerQuestion();
  if (entry.QueType != Kind::Preview) answers_.push_back({entry.Id, answer_.value(), seconds});
  co_await RealSeconds(kSeen);
  co_await Until(IsUndisturbed);
  // The first option of a preview is the tutorial.
  if (entry.QueType != Kind::Preview || !answer_->starts_with('1')) co_return;
  GameTeachingNode::OpenGameTeaching(entry.GameId, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false,
                                     GameTeachingTypeEnum::Eval);
  // The next entry waits until the tutorial has gone.
  co_await Until([] { return !GameTeachingNode::gameTeachingNode; });
}

void DeepEvaluationNode::AnswerQuestion(const std::string& answer) {
  HOTFIX(answer);
  answer_ = answer;
}

void DeepEvaluationNode::TimeEndAnswerQuestion() {
  HOTFIX();
  EvalPanel->GetCurQuestion().Finish();
  TipManager::Toast("460400105");
  // Recorded like any other answer. On a preview it also means no tutorial, as it doesn't begin
  // with 1.
  AnswerQuestion("0");
}

// Goes on, too, when the game can't start.
Routine DeepEvaluationNode::Play(EvaQuestionEntity entry) {
  HOTFIX_ROUTINE(entry);
  SingleGameManager& manager = SingleGameManager::Instance();
  isGameOver_ = false;
  manager.RequestEvalGameStart(entry.GameId, entry.GameLevel);
  // Without a current game no result can come any more, and the evaluation goes on without one.
  co_await Until([this, &manager] { return isGameOver_ || !manager.currentGame; });
  if (!isGameOver_) co_return;
  TipManager::Toast("460400075");
  co_await RealSeconds(kGameSeen);
  co_await Until(IsUndisturbed);
  TipManager::CloseTipByType(TipType::SimpleTip);
  // The game goes only now, so that its end can be seen and nothing that is being asked is cut
  // off.
  manager.GameExit(false);
}

// Also hears of games played while no evaluation runs and marks them as warm-ups. Seconds are
// rounded up: 41.2 count as 42.
void DeepEvaluationNode::GameOver(const GameEvents::Evaluated& result) {
  isGameOver_ = true;
  games_.push_back({result.gameId, result.score, result.levelUpScore,
                    static_cast<int>(std::ceil(result.seconds)),
                    !DeepEvaluationManager::IsInEvaluation});
}

// The report opens once it has been counted and the server has answered.
Routine DeepEvaluationNode::Finish() {
  HOTFIX_ROUTINE();
  ShowPanel(*AnimPanel);
  const auto fill = Bind(this, [this](float part) { finishRing->SetFillAmount(part); });
  // The ring stops at 0.8 after four seconds; the rest is filled only when the server has
  // answered.
  Tween::Number(0, 0.8f, kCounting, fill).With(Ease::OutCubic);
  // An earlier SendKept may have set it, and the report would then open before this record is
  // taken.
  isSent_ = false;
  Manager().Report(score_.Report(answers_, games_, Random::Main().Range(-0.5f, 0.5f)));
  // The record already contains them; left here, they would be counted again next time.
  games_.clear();
  co_await RealSeconds(kCounting);
  co_await Until([this] { return isSent_; });
  // A new attempt may succeed while the question about the failure is still open.
  TipManager::CloseTipByType(TipType::ChooseTip);
  co_await Tween::Number(0.8f, 1, kCounted, fill);
  // Cleared before the report opens, so that closing no longer asks and the menu shows the report
  // again.
  DeepEvaluationManager::IsInEvaluation = isAgain_ = false;
  DeepEvalReportNode::OpenNode();
}

void DeepEvaluationNode::AskAgain(const wire::CommonResult_S2C* refusal) {
  // Sending from the menu can fail too; that needs no question here.
  if (!AnimPanel->IsActive()) return;
  // The manager passes a refusal on only when it has dropped the record, so trying again would be
  // pointless.
  if (refusal) {
    Leave();
    TipManager::OpenTip(TipType::AlertTip, ServerErrors::Describe(refusal->code(), "eval.refused"));
    return;
  }
  // The record is still on the device, so SendKept repeats the sending. It first checks whether
  // the server has taken it after all; Finish keeps waiting meanwhile.
  TipManager::OpenTip(TipType::ChooseTip, "eval.unsent", 0,
                      Bind(this, [] { Manager().SendKept(); }),
                      Bind(this, &DeepEvaluationNode::Leave));
  TipManager::NameSure("eval.again");
  TipManager::NameCancel("game.menu.leave");
}
