/*
 * Runs a round in two halves: animals board buses on the street, then the board asks how many of a
 * kind were aboard. asked_ tells the halves apart: -1 while boarding, otherwise the index of the
 * current question. LoadRoundScene() builds the street, and RoundStart() starts Watch(), which
 * drives the tracks and then shows the first question. SelectAnswer() scores a choice and asks for
 * the next question, for which LoadRoundScene() skips the boarding. RoundOver() resets asked_, so
 * the next round boards again.
 */
#include "games/game19/Game19Node.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/AchromatopsiaManger.h"
#include "game/kit/FitText.h"
#include "game/kit/GameResult.h"

namespace game19 {

EXPOSE(Game19Node, street, trackNode, fill, questions, asking, station, questionTittle,
       questionIcon, bus, selectAnswers, SelectAnswer)

namespace {
constexpr int kPlainColors = 3;
}

void Game19Node::InitGameDataAndPnl() {
  HOTFIX();
  trackConfig_ = NeedTable("Game19Trackconfig");
  selectAnswers->onChoose = [this](int index) { SelectAnswer(index); };
}

SpriteRef Game19Node::Paint(int color) {
  return GetSpriteByDefaultAB(trackConfig_[color]["TrackIconName"].Text());
}

// ---- They board

void Game19Node::LoadRoundScene() {
  HOTFIX();
  if (!IsBoarding()) return ShowQuestion(asked_ + 1);
  const Game19RoundConfig& row = Row();
  // The first ones can be told apart by everybody.
  const int colors = static_cast<int>(trackConfig_.Size());
  boarding_ = GenPassData(
      row, AchromatopsiaManger::IsAchromatopsia() ? std::min(colors, kPlainColors) : colors,
      Chance());
  for (const int count : row.GenNumConfig) Record().set_fish_count(Record().fish_count() + count);

  trackNode->DestroyChildren();
  const Vec2 room = trackNode->Size();
  // The room is split evenly from the top: 600 high with two buses gives tracks of 300, centred at
  // 150 and -150.
  const float height = room.y / static_cast<float>(boarding_.genConfigList.size());
  float top = room.y / 2;
  for (const GenInfo& info : boarding_.genConfigList) {
    SceneObject& made = Make("Game19Track", trackNode.Get());
    made.SetSize({room.x, height});
    made.SetPosition({0, top - height / 2});
    top -= height;
    auto* track = made.Get<Game19Track>();
    track->Show(info, row.MoveTime);
    track->bus->Show(Paint(info.color), true);
  }
  fill->SetFillAmount(1);
  street->SetActive(true);
  street->SetOpacity(0);
  questions->SetActive(false);
  main = street;  // which also leaves when the time runs out meanwhile
  SetTask("game19.watch");
}

Routine Game19Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  constexpr double kLooking = 0.4;
  if (!isEnter && isWaiting_) {  // the time was over before an answer
    bus->LookOut(questionIcon->GetSprite(), Question().answerNum);
    Marks().PointOut(selectAnswers->At(IndexOfAnswer(true)).Host());
    co_await SolutionSeen();
  } else if (!isEnter && !IsBoarding()) {
    co_await Seconds(kLooking);
  }
  co_await GameOf::PlaySceneAnimation(isEnter, isSuccess);
}

void Game19Node::RoundStart() {
  HOTFIX();
  // Answers stay closed until Watch() opens them, after the first question has come in.
  SetOpen(false);
  (void)Start(Watch());
}

int Game19Node::Aboard() const {
  // Starts from the most a bus can hold, so a lower count replaces it; without tracks this is the
  // result.
  int fewest = kMostSeats;
  for (const Game19Track* track : trackNode->GetAllBelow<Game19Track>())
    fewest = std::min(fewest, track->Aboard());
  return fewest;
}

Routine Game19Node::Watch() {
  const auto tracks = trackNode->GetAllBelow<Game19Track>();
  PlayTempSound("GameSlide");
  // The continue still awaits the next frame, so a pause holds the time without blocking. The last
  // pass gives Move() at least disPlayTime, by which everybody has boarded.
  for (float time = 0; time < boarding_.disPlayTime; co_await NextFrame()) {
    if (isPaused) continue;
    time += Clock::Delta();
    for (Game19Track* track : tracks) track->Move(time);
    fill->SetFillAmount(1 - time / boarding_.disPlayTime);
  }
  for (Game19Track* track : tracks) track->bus->Close();
  co_await Seconds(Game19Bus::kClosing);
  PlayTempSound("GameExitScene");
  for (Game19Track* track : tracks) track->Leave();
  co_await Seconds(1);

  street->SetActive(false);
  PlayTempSound("GameClock");
  ShowQuestion(0);
  co_await PlaySceneAnimation(true, true);
  askedAt_ = Clock::RealTime();  // as in the play's time, being away counts
  SetOpen(true);
}

// ---- How many were there?

void Game19Node::ShowQuestion(int index) {
  // Question() reads asked_, so this has to come first.
  asked_ = index;
  isWaiting_ = true;
  const QuestionInfo& question = Question();
  const std::string& color = trackConfig_[question.color]["TrackColorName"].Text();
  ShowFitted(*questionTittle, GetLanguage(color) + GetLanguage("190004"), 62,
             questionTittle->Host().Width());
  questionIcon->SetSprite(GetSpriteByDefaultAB("animal" + std::to_string(question.type)));
  bus->Show(Paint(question.color), false);
  std::vector<std::string> numbers;
  for (const int answer : question.Answers) numbers.push_back(std::to_string(answer));
  selectAnswers->Offer(numbers);
  // Later questions find the board in place, because SelectAnswer() left main at asking; the first
  // one has to bring in the whole board and make asking visible again.
  if (index == 0) {
    questions->SetActive(true);
    asking->SetOpacity(1);
    main = questions;
  }
  SetTask(task);
}

int Game19Node::IndexOfAnswer(bool right) const {
  const auto& answers = Question().Answers;
  // With right false this finds the first wrong answer. GenAnswer() puts the right number in once
  // among others, so both searches find something.
  const auto found = std::find_if(answers.begin(), answers.end(), [&](int answer) {
    return (answer == Question().answerNum) == right;
  });
  return static_cast<int>(found - answers.begin());
}

void Game19Node::SelectAnswer(int index) {
  HOTFIX(index);
  const int right = IndexOfAnswer(true), count = Question().answerNum;
  // Cleared before the scene leaves, or PlaySceneAnimation() would show the solution as if no
  // answer had come.
  isWaiting_ = false;
  // askedAt_ is set once for each boarding, so a later answer overwrites this with the whole span
  // since the first question opened.
  Record().set_answer_time(static_cast<float>(Clock::RealTime() - askedAt_));
  bus->LookOut(questionIcon->GetSprite(), count);
  if (index == right) {
    // Credits all animals of the asked kind: with 8 aboard in all, right answers of 3 and 2 make 5
    // of 8 in the memory accuracy.
    Record().set_right_fish_count(Record().right_fish_count() + count);
    Right(selectAnswers->At(index));
  } else {
    Wrong(selectAnswers->At(index), selectAnswers->At(right));
  }
  // A mistake without currentGamePage ends the round in IsRoundOver(), so no further question may
  // follow it here. Keep both conditions in step.
  const bool isNext = IsOpen() && (index == right || currentGamePage) &&
                      asked_ + 1 < static_cast<int>(boarding_.questions.size());
  main = isNext ? asking : questions;  // the board stays for the next one
  if (isNext) NextQuestion();
}

bool Game19Node::IsRoundOver(bool isRightAction) {
  HOTFIX_RESULT(isRightAction);
  return GameOf::IsRoundOver(isRightAction) || (!isRightAction && !currentGamePage);
}

void Game19Node::RoundOver() {
  HOTFIX();
  GameOf::RoundOver();
  asked_ = -1;
  isWaiting_ = false;
}

Gesture Game19Node::Answer(bool right) {
  // While boarding asked_ is -1, and Question() would read outside the list.
  if (IsBoarding()) return {};
  return {selectAnswers->At(IndexOfAnswer(right)), 2};
}

}  // namespace game19
