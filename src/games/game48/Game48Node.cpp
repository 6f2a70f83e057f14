/*
 * Runs the round: first everybody is shown with names, then one question after another is asked
 * about them. LoadRoundScene picks the scene from asking_ and next_; a tap on a face or a name
 * ends in Choose, which scores it and calls NextQuestion. The people and questions are made once
 * for a round and kept until another round comes. Options are indexes that must agree between the
 * question and what is on the board or in chooses.
 */
#include "games/game48/Game48Node.h"

#include "engine/motion/Tween.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GamePage.h"
#include "game/kit/GameResult.h"

namespace game48 {

EXPOSE(Game48Node, board, view, tip, plates, chooses, okBtn, GetRightActionScore, Tap)

namespace {
constexpr float kCurtain = 0.25f;
constexpr float kDrawnFor = 1050, kNames = 490;  // heights of the view, and of the names below it
constexpr int kOnOneScreen = 9;                  // people, also where it is wide and low
constexpr float kAFace = 4, kAnswer = 3;         // seconds of a steady person
}  // namespace

void Game48Node::InitGameDataAndPnl() {
  HOTFIX();
  for (const JsonData& row : NeedTable("Game48NameConfig")) {
    names_.surnames.push_back(GetLanguage(row["Surname"].Text()));
    names_.given.push_back(GetLanguage(row["Name"].Text()));
  }
  view->onChanged.Add(this, [this](Vec2) { ShowTip(); });
  okBtn->onTap = [this](GamePiece&) {
    if (!IsLearning()) return;
    PlayTempSound("Click");
    NextQuestion();
  };
}

// ---- A round: the people first, then the questions

void Game48Node::LoadRoundScene() {
  HOTFIX();
  chooses->DestroyChildren();
  plates->DestroyChildren();
  plates->SetOpacity(0);  // they come with their windows
  // The same round again means its next question, or the faces once more after a miss; another
  // round draws new people and questions. An asking_ of -1 stands for the learning scene.
  if (shownIn_ == &Round()) {
    // Choose has already taken next_ back after a miss: missing question 2 leaves next_ at 2, this
    // load shows the people, and the load after it asks question 2 again.
    asking_ = std::exchange(isMissed_, false) ? -1 : next_++;
    IsLearning() ? ShowPeople() : ShowQuestion();
  } else {
    shownIn_ = &Round();
    asking_ = -1;
    next_ = 0;
    people_ = MakePeople(Row(), names_, Chance());
    questions_ = MakeQuestions(Row(), people_, names_, Chance());
    ShowPeople();
  }
  okBtn->SetActive(IsLearning());
}

// The faces are as large as they can be.
int Game48Node::ColumnsFor(int people, float height) const {
  constexpr int kMost = 3;
  constexpr float kAsGood = 0.88f;  // wider boards look better
  if (people > kOnOneScreen) return kMost;
  // The side of a cell that fits both ways. Without gap and padding, 6 people on 900 by 1200 get
  // 200 in one column, 400 in two and 300 in three; 300 isn't above 400 * 0.88, so two columns
  // win.
  const auto size = [&](int columns) {
    const auto steps = [this](int cells) {
      return static_cast<float>(cells) + board->gap * static_cast<float>(cells - 1) +
             2 * board->padding;
    };
    const int rows = (people + columns - 1) / columns;
    return std::min(board->Host().Width() / steps(columns), height / steps(rows));
  };
  int best = 1;
  for (int columns = 2; columns <= std::min(people, kMost); ++columns)
    if (size(columns) > size(best) * kAsGood) best = columns;
  return best;
}

void Game48Node::Fill(const std::vector<Game48ItemModel>& models, float maxHeight) {
  view->SetPosition({0, 1});  // while there is still a way back
  board->maxHeight = maxHeight;
  board->SetColumns(ColumnsFor(static_cast<int>(models.size()), maxHeight));
  int index = 0;
  for (Game48Item& item : board->Fill(models, &Game48Node::Tap)) {
    constexpr engine::Color kWalls[] = {
        {0.81f, 0.95f, 0.93f, 1}, {0.87f, 0.92f, 1, 1}, {1, 0.94f, 0.82f, 1}};
    item.glass->SetColor(kWalls[index++ % 3]);
  }
  // A last floor that isn't full stands under the middle of the others.
  const int columns = board->Columns(), last = index % columns, rows = board->Rows();
  // With 8 people in 3 columns, last is 2 and aside is 0.5, so numbers 6 and 7 stand at columns
  // 0.5 and 1.5. A full last row gives last = 0 and nothing moves.
  for (int i = rows > 1 ? index - last : index; i < index; ++i) {
    const float aside = static_cast<float>(columns - last) / 2;
    board->All<Game48Item>()[static_cast<size_t>(i)].Host().Parent()->SetPosition(
        board->PlaceAt({static_cast<float>(i % columns) + aside, static_cast<float>(rows - 1)}));
  }
  const float room = view->Host().Height(), spare = room - board->Host().Height();
  const bool isHigh = spare < -1;
  view->SetEnabled(isHigh);
  view->Host().SetClips(isHigh);
  // On tall screens it hangs lower, towards the thumbs.
  const float lower = maxHeight == room ? std::min(spare, room - kDrawnFor) / 2 : 0;
  // Only the top edge changes; a room of 1250 with 300 to spare gives min(300, 200) / 2 = 100. A
  // lower maxHeight, as for name questions, gives 0.
  const auto [left, right, top, bottom] = board->Host().Pinned();
  const Vec2 before = board->Host().Offset();
  board->Host().Pin(left, right, std::max(lower, 0.f), bottom);
  if (!isHigh) Tween::Offset(board->Host(), board->Host().Offset(), 0.2f).From(before);
  ShowTip();
}

void Game48Node::ShowTip() {
  constexpr float kNearlyDown = 0.3f;
  tip->SetActive(view->IsEnabled() && view->Position().y > kNearlyDown);
}

void Game48Node::ShowPeople() {
  std::vector<Game48ItemModel> models;
  for (const Person& person : people_) models.push_back({person, true});
  // More than nine people aren't squeezed into the view: the height is practically unlimited, and
  // the view can scroll instead.
  constexpr float kAnyHeight = 1e5f;
  const bool isOneScreen = models.size() <= kOnOneScreen;
  Fill(models, isOneScreen ? view->Host().Height() : kAnyHeight);
  plates->SetLast();
  const int floors = board->Rows() > 1 ? board->Rows() : 0;  // a single one needs no number
  for (int floor = 0; floor < floors; ++floor) {
    SceneObject& plate = Make("Game48Plate", &*plates);
    plate.SetWorldPosition(
        board->Host().ToWorld(board->PlaceAt({-0.5f, static_cast<float>(floor)})));
    // Floors count from the ground while rows count from the top, so of three rows the first gets
    // 3.
    plate.Need<Text>("label").SetText(MultilingualManager::Format("480004", board->Rows() - floor));
  }
  SetTask("game48.learn");
}

void Game48Node::ShowQuestion() {
  const Question& question = Asked();
  const Person& asked = people_[static_cast<size_t>(question.asked)];
  if (question.isNameGiven) {
    std::vector<Game48ItemModel> models;
    for (const int who : question.people) models.push_back({people_[static_cast<size_t>(who)]});
    Fill(models, view->Host().Height());
    if (referee) referee->SetTask(MultilingualManager::Format("480003", asked.Name()));
    return;
  }
  Fill({{asked}}, view->Host().Height() - kNames);
  SetTask("game48.who");
  constexpr float kApart = 24;
  int option = 0;
  for (const std::string& name : question.names) {
    auto& piece = static_cast<Game48Name&>(GamePiece::Make(Game48Name::typeInfo, *chooses));
    const Vec2 step = piece.Host().Size() + Vec2{kApart, kApart};
    // An odd last option is centred: of 5 names, option 4 has no partner and gets x = 0, while the
    // others sit half a step to the left or right.
    const bool isAlone = option % 2 == 0 && option + 1 == static_cast<int>(question.names.size());
    piece.Host().SetPosition(
        {isAlone ? 0 : (static_cast<float>(option % 2) - 0.5f) * step.x,
         chooses->Height() / 2 - step.y * (static_cast<float>(option / 2) + 0.5f)});
    piece.label->SetText(name);
    piece.onTap = [this, option](GamePiece& tapped) { Choose(tapped, option); };
    ++option;
  }
}

Routine Game48Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  // When time runs out on a question, the names and the right option are shown before the scene
  // leaves.
  if (!isEnter && !IsLearning() && currentGamePage && currentGamePage->IsTimeUp()) {
    for (Game48Item& item : board->All<Game48Item>()) item.TellName();
    Marks().PointOut(Option(Asked().right).Host());
    co_await SolutionSeen();
  }
  if (!isEnter) co_await EndSeen();
  // A question may be answered while its windows are still growing.
  for (const Ref<SceneObject>& part : {plates, chooses})
    Tween::Opacity(*part, isEnter ? 1 : 0, CellBoard::kLeaving);
  for (Game48Item& item : board->All<Game48Item>()) item.SetCurtains(isEnter, kCurtain);
  if (isEnter)
    PlayTempSound("Click");
  else
    co_await Seconds(kCurtain);
  co_await SingleGameBase::PlaySceneAnimation(isEnter, isSuccess);
}

// ---- Answers

GamePiece& Game48Node::Option(int option) const {
  if (Asked().isNameGiven) return board->All<Game48Item>()[static_cast<size_t>(option)];
  return *chooses->Child(option)->Get<GamePiece>();
}

void Game48Node::Tap(Game48Item& item) {
  HOTFIX(item);
  if (!IsLearning() && Asked().isNameGiven) Choose(item, board->IndexOf(item));
}

void Game48Node::Choose(GamePiece& piece, int option) {
  const bool isRight = option == Asked().right;
  // A name question has a single person on the board, at index 0; otherwise the one asked about
  // stands at the right option.
  const size_t neighbour = Asked().isNameGiven ? static_cast<size_t>(Asked().right) : 0;
  Game48Item& asked = board->All<Game48Item>()[neighbour];
  asked.Wave();
  asked.TellName();
  if (isRight) {
    Right(piece);
  } else {
    if (Asked().isNameGiven) static_cast<Game48Item&>(piece).TellName();
    Wrong(piece, Option(Asked().right));
    if (looksAgain) {
      isMissed_ = true;
      --next_;
    }
  }
  NextQuestion();
}

int Game48Node::GetRightActionScore(int itemId) {
  HOTFIX_RESULT(itemId);
  const GameConfig& config = *Model().gameConfig;
  const int points = config.roundConfig.ClickRightScore;
  // The time bonus comes only once the right answers reach the row's target: 100 points, a quarter
  // of the time used and a maxScore of 1000 give 100 + 750.
  if (SingleGamePlayerManager::GetSelfPlayer().currentRightCount < Row().TargetCount())
    return points;
  const float left = std::max(1 - Model().GetTimeUsage(), 0.f);
  return points + static_cast<int>(left * static_cast<float>(config.commonConfig.maxScore));
}

Gesture Game48Node::Answer(bool right) {
  if (IsLearning()) return {*okBtn, kAFace * static_cast<float>(people_.size())};
  // The wrong answer is the next option, wrapping round: with 4 options and right = 3 it is 0.
  // Fault() asks for at least two options, so it can't land on the right one.
  const int option = right ? Asked().right : (Asked().right + 1) % Asked().Options();
  return {Option(option), kAnswer};
}

}  // namespace game48
