/*
 * Asks one question after another about a flight of planes. Loading draws the question, lights its
 * tip and turns the planes; rolling starts the drift and, outside the tutorial, the clock. A swipe
 * and the time-out both end in `Answered`, which marks the result, starts the flash and asks for
 * the next question. A running number tells the current clock from older ones, and a flag keeps
 * the planes in the air between the questions of a round.
 */
#include "games/game14/Game14Node.h"

#include "engine/motion/Tween.h"
#include "game/kit/ColorOf.h"
#include "game/kit/GameResult.h"
#include "share/RuntimeTool.h"

namespace game14 {

EXPOSE(StateTips, CurStateTips, ground, plane, sign, words, SetLight)
EXPOSE(Game14Node, rollMap, InputArea, Bottom, rightWay, time, late, ChangeResult, OnHelp,
       InputTimeOut)

namespace {
// Seconds before the flash; longer after a mistake, so that the right way can be seen.
constexpr float kRightStands = 0.25f, kWrongStands = 0.8f;
}

void StateTips::Show(STATETIPS call) {
  CurStateTips = call;
  const std::string number = std::to_string(static_cast<int>(call));
  // Pictures and texts are numbered like the enum: call 2 takes "sign2" and "game14.call2". A new
  // order there needs new names here.
  sign->SetSprite(Host().GetAbove<SingleGameBase>()->GetSpriteByDefaultAB("sign" + number));
  words->SetTextId("game14.call" + number);
}

void StateTips::SetLight(bool isLit) {
  HOTFIX(isLit);
  const engine::Color& own = ColorOf(CurStateTips);
  const engine::Color ink = ::ColorOf(isLit ? "#1D2142" : "#656B8F");
  ground->SetColor(isLit ? own : ::ColorOf("#F1F0FA"));
  plane->SetColor(isLit ? engine::Color{} : own);
  sign->SetColor(ink);
  words->SetColor(ink);
}

void Game14Node::InitGameDataAndPnl() {
  HOTFIX();
  for (int call = 0; call < static_cast<int>(STATETIPS::COUNT); ++call) {
    tips_.emplace_back(Make("Game14Tip", Bottom.Get()).Get<StateTips>());
    tips_.back()->Show(static_cast<STATETIPS>(call));
  }
  InputArea->onSwipe = [this](Vec2 way) { ChangeResult(SwipeOf(way)); };
}

void Game14Node::LoadRoundScene() {
  HOTFIX();
  if (!hasLanded_) rollMap->LoadRound();
  // Who is learning sees the difference between drift and noses.
  const auto isPlain = [this] {
    // Both products are zero only if the ways lie on different axes: up and left pass, up and down
    // give -1 and are drawn again.
    return ConvertMoveType(question.moving).x * ConvertMoveType(question.forward).x == 0 &&
           ConvertMoveType(question.moving).y * ConvertMoveType(question.forward).y == 0;
  };
  do question = MakeQuestion(Row(), Chance());
  while (!currentGamePage && !isPlain());
  // Clocks of earlier questions no longer match from here on.
  ++number_;
  InputArea->Forget();
  rightWay->SetActive(false);
  late->SetActive(false);
  if (isWayShown) ShowWay();
  const std::vector<STATETIPS> calls = Row().Calls();
  if (currentGamePage)
    SetTask(calls.size() == 1 ? "game14.only" + std::to_string(static_cast<int>(calls.front()))
                              : task);
  for (const auto& tip : tips_) {
    tip->SetActive(std::ranges::find(calls, tip->CurStateTips) != calls.end());
    tip->SetLight(tip->CurStateTips == question.call);
  }
  rollMap->SetRoundState(question, Row().MoveSpeed);
  // Before the planes have come down, `RoundStart` sets them rolling instead.
  if (hasLanded_) Roll();
}

void Game14Node::RoundStart() {
  HOTFIX();
  Roll();
}

void Game14Node::Roll() {
  rollMap->IsRoll = true;
  // Nobody is hurried while learning.
  if (currentGamePage) (void)Start(InputTimeOut(number_));
}

Routine Game14Node::InputTimeOut(int number) {
  HOTFIX_ROUTINE(number);
  const float seconds = Row().NoInputAutoSwitchTime;
  time->Host().SetOpacity(1);
  Tween::Scale(time->Host(), Vec2{0, 1}, seconds).From(Vec2{1, 1});
  co_await Seconds(seconds);
  // The wait isn't cancelled by an answer. The number stops a clock that outlived its question,
  // and `IsOpen` one whose question was answered but not yet replaced.
  if (number == number_ && IsOpen()) Answered(Swipe::Late);
}

void Game14Node::ChangeResult(MOVETYPE swipe) {
  HOTFIX(swipe);
  if (!IsOpen()) return;
  rollMap->IsRoll = false;
  const bool isRight = swipe == question.Answer();
  if (!isRight) RuntimeTool::ShakeScreen(true, true, true);
  Answered(isRight ? Swipe::Right : Swipe::Wrong);
}

void Game14Node::Answered(Swipe swipe) {
  const bool isRight = swipe == Swipe::Right;
  Tween::Opacity(time->Host(), 0, 0.15f);
  if (isRight) {
    Record().set_right_count(Record().right_count() + 1);
    Right();
  } else {
    if (swipe == Swipe::Late)
      MarkLate();
    else
      Wrong();
    ShowWay();
  }
  // Started before the next question is asked for, because the exit animation waits for this
  // flash.
  flashing_ = Start(Flash(isRight ? kRightStands : kWrongStands));
  NextQuestion();
}

// No cross: the way wasn't wrong.
void Game14Node::MarkLate() {
  WrongAction();
  Marks().Explain(kWrongStands);
  PlayTempSound("GameWrong");
  late->SetActive(true);
  Tween::Scale(*late, 1, 0.15f).From(0.6f).With(Ease::OutBack);
}

void Game14Node::ShowWay() {
  rightWay->SetActive(true);
  rightWay->SetAngle(AngleOf(question.Answer()));
  Tween::Opacity(*rightWay, 1, 0.15f).From(0.f);
}

Routine Game14Node::Flash(float after) {
  co_await Seconds(after);
  co_await rollMap->PalyResult();
}

Routine Game14Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) {
    co_await flashing_;
    // Between questions the planes stay; after the last one they fly off.
    if (!IsLast()) co_return;
    Tween::Opacity(time->Host(), 0, 0.15f);
    rollMap->TakeOff();
    co_await Seconds(0.5);
    co_await EndSeen();
  } else if (!std::exchange(hasLanded_, true)) {
    // Once a round: the flag is set by the exchange and cleared in `RoundOver`.
    PlayTempSound("GameEnter");
    co_await rollMap->Fall();
  }
}

void Game14Node::RoundOver() {
  HOTFIX();
  SingleGameBase::RoundOver();
  hasLanded_ = rollMap->IsRoll = false;
}

Gesture Game14Node::Answer(bool right) {
  constexpr float kSwipe = 260;
  MOVETYPE way = question.Answer();
  // The opposite way differs from the right one whatever the call.
  if (!right) way = ConvertReverseMoveType(way);
  // More calls take longer to tell apart: 1.1 for one, 1.7 for four.
  const float thinking = 0.9f + 0.2f * static_cast<float>(Row().Calls().size());
  return Gesture::Stroke({*InputArea, {*InputArea, ConvertMoveType(way) * kSwipe}}, thinking);
}

}  // namespace game14
