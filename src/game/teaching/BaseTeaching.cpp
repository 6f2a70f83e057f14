/*
 * Runs a game as a tutorial: `Run` makes the game with this object as its referee, builds the
 * frame around it and awaits the script in `Teach`. The script sets up a round with `Practice`,
 * then awaits steps such as `Say`, `ShowHow` and `Try`, which watch flags that the referee
 * callbacks and the bubble's tap set. `Load` brings the board in, `Open` begins the round and
 * `Leave` takes the board out; the next `Open` loads it again. `Practice` has to come before the
 * steps, since they work on the board it loads.
 */
#include "game/teaching/BaseTeaching.h"

#include <algorithm>

#include "engine/input/Pointer.h"
#include "engine/template/Template.h"
#include "foundation/MultilingualManager.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"
#include "game/kit/TallScreen.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TeachingFrame.h"

EXPOSE(BaseTeaching, gameSteps, practised, Teach, ShowNextStep, Practice,
       (Say, std::string, std::vector<Ref<Component>>, double), Offer, ShowHow, Try, Run)

namespace {
constexpr float kHint = 2.5f;  // seconds to read one
constexpr double kStuck = 20;  // without a touch
}  // namespace

Routine BaseTeaching::Teach() { co_return; }

void BaseTeaching::OnStart() {
  HOTFIX();
  SetUp();
  if (teachingNode && gameSteps.empty()) (void)Start(Run());
}

Routine BaseTeaching::Run() {
  HOTFIX_ROUTINE();
  SingleGameBase* game = SingleGameRootNode::MakeGame(teachingNode->gameId);
  if (!game) {
    GameTeachingNode::CloseGameTeaching(true);
    co_return;
  }
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  // Both counters are saved before the practised game starts; `OnDestroy` writes them back, so
  // whatever practice does to them is undone.
  run_ = player.currentContinueRightCount;
  longestRun_ = player.maxContinueRightCount;
  game->Host().SetParent(&Host());
  game->referee = this;
  SingleGameManager::Instance().currentGame = game;
  game->Init();
  SetGame(*game);
  frame_ = Template::Create("Prefab/Game/TeachingFrame", &Host())->Get<TeachingFrame>();
  text_Content = frame_->text_Content.Get();
  txt_Tittle = frame_->txt_Tittle.Get();
  AgainBtn = frame_->AgainBtn.Get();
  EndBtn = frame_->EndBtn.Get();
  btn_Skip = frame_->btn_Skip.Get();
  frame_->endTxt->SetTextId(teachingNode->isOverPlayGame ? "teach.play" : "teach.done");
  frame_->veil->game = &game->Host();
  // The bubble stays near the board, which hangs lower on tall screens.
  if (TallScreen::IsShared(game->Host())) {
    SceneObject& line = *frame_->talk->talkNode->Parent();
    line.SetPosition(line.Position() - Vec2{0, TallScreen::ShiftOf(game->Host())});
  }
  frame_->isNight = game->isNight;
  SetUp();
  const bool isTaught = co_await Teach();
  if (!isTaught) {  // its data is wrong, and the user has been told
    teachingNode->Close();
    co_return;
  }
  // `Try` and `ShowHow` take a solved board out themselves. This is for one solved in another
  // step, such as `Offer`.
  if (IsOver() && !isLeft_) co_await Leave();
  frame_->End();
}

void BaseTeaching::ShowNextStep(int num) {
  HOTFIX(num);
  const int steps = static_cast<int>(gameSteps.size());
  if (num >= 0 && num < steps) gameSteps[static_cast<size_t>(num)]->SetActive(true);
  if (num >= steps && btn_Skip) btn_Skip->SetActive(false);  // nothing is left to skip
}

void BaseTeaching::OnDestroy() {
  // Without a game the two counters were not saved, and writing them back would set both to 0.
  if (!practised) return;
  practised->StopSound();
  SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  player.currentContinueRightCount = run_;
  player.maxContinueRightCount = longestRun_;
}

const SceneObject* BaseTeaching::Shown() const {
  return frame_ ? frame_->finger->Pressed() : nullptr;
}

std::string BaseTeaching::TextOf(const std::string& id) const {
  // Before the first `Practice` the game has no model to look its texts up with, so the shared
  // table serves.
  return practised && practised->gameModel ? practised->GetLanguage(id)
                                           : MultilingualManager::GetTextDescribeFromId(id);
}

// ---- The practised round

void BaseTeaching::Practice(int roundId, std::string taskId) {
  HOTFIX(roundId, taskId);
  taskId_ = std::move(taskId);
  SingleGameBase& game = *practised;
  // Only the first exercise builds a config. Later ones decode their row into the config that
  // exists and refresh the model from it.
  if (!game.gameModel) {
    const int gameId = teachingNode->gameId;
    auto config = roundId ? GameConfig::ForPractice(gameId, roundId) : GameConfig::ForRest(gameId);
    if (!config->IsWhole()) throw std::runtime_error("no tutorial without its rows");
    game.GameInit(std::move(config));
  } else {
    GameConfig& config = *game.gameModel->gameConfig;
    const JsonData& row = config.RoundJson(roundId);
    if (!row) throw std::runtime_error("there is no round " + std::to_string(roundId));
    config.roundConfig.DecodeJsonData(game.GameId(), row, roundId);
    game.gameModel->RefreshRoundData(&config.roundConfig);
  }
  // `Load` goes back to this state, so an exercise that is loaded again draws the same random
  // numbers.
  chance_ = Random::Main();
  Load();
}

void BaseTeaching::Load() {
  isOpen_ = isLeft_ = isSolved_ = isSpent_ = isWrong_ = needsHint_ = false;
  Random::Main() = chance_;
  SingleGamePlayerManager::GetSelfPlayer().ResetRoundData();
  // Set before `LoadRound`, so that a task the game sets while loading replaces it. The exercise's
  // own line comes after that and wins over both.
  task_ = TextOf(practised->task);
  practised->LoadRound();
  if (!taskId_.empty()) task_ = TextOf(taskId_);
  coming_ = practised->Start(practised->PlaySceneAnimation(true, false));
}

Routine BaseTeaching::Open() {
  if (isLeft_) Load();
  co_await coming_;
  // Several steps may open the same board; the exchange lets only the first one after a load begin
  // the round.
  if (std::exchange(isOpen_, true)) co_return;
  practised->BeginRound();
}

Routine BaseTeaching::Leave() {
  // From here on the next `Open` loads the exercise afresh. The board goes only after its marks
  // have been seen.
  isLeft_ = true;
  practised->EndRound();
  co_await Until([this] { return practised->Marks().IsSeen(); });
  co_await practised->PlaySceneAnimation(false, isSolved_);
  practised->RoundOver();
}

void BaseTeaching::RightAction(int, int) {
  ++rights_;
  isWrong_ = false;
  // In a round that ends by the clock one right answer is enough; in others the game says whether
  // the round is complete.
  isSolved_ = practised->roundEnds == RoundEnd::Clock || practised->IsRoundOver(true);
}

void BaseTeaching::WrongAction(int, int) {
  isWrong_ = true;
  needsHint_ = isAlone_;
  if (isAlone_) practised->Marks().Explain(kHint);
  // A round that ends by answers can run out of them. `ShowHow` and `Try` then leave the board and
  // load it again.
  isSpent_ = practised->roundEnds == RoundEnd::Answers && practised->IsRoundOver(false);
}

void BaseTeaching::MissAction(int) {}

// After a mistake the generator goes back to where the last question began, so the same one is
// drawn again. Otherwise its present state is kept as the start of the new question. `isWrong_`
// stays set until a right answer or a load, so a second and third mistake lead back to the same
// state too.
void BaseTeaching::WillAsk() {
  isNewQuestion_ = true;
  if (isWrong_)
    Random::Main() = chance_;
  else
    chance_ = Random::Main();
}

void BaseTeaching::SetTask(std::string_view text) {
  task_ = text;
  // While a sentence or a hint has the bubble, the new task is only stored, and the next
  // `ShowTask` brings it.
  if (isTaskShown_) ShowTask(nullptr);
}

void BaseTeaching::ShowTask(SceneObject* piece) {
  isTaskShown_ = true;
  frame_->talk->Say(task_, piece);
}

bool BaseTeaching::IsGameTouched() const {
  const auto& fingers = Pointers::Fingers();
  return std::any_of(fingers.begin(), fingers.end(), [this](const Pointers::Finger& finger) {
    // Fingers that are down on something outside the game, such as the skip button, don't count.
    return finger.pressed && finger.pressed->IsInside(practised->Host());
  });
}

// ---- What a script says

Routine BaseTeaching::Say(std::string textId, Ref<Component> piece) {
  std::vector<Ref<Component>> pieces;
  if (piece) pieces.push_back(piece);
  co_await Say(std::move(textId), std::move(pieces), kReading);
}

Routine BaseTeaching::Say(std::string textId, std::vector<Ref<Component>> pieces, double reading) {
  HOTFIX_ROUTINE(textId, pieces, reading);
  // Waits until the board has come in but doesn't begin the round, so a script can speak before
  // the player may act.
  co_await coming_;
  std::vector<Ref<SceneObject>> lit;
  for (const auto& piece : pieces)
    if (piece) lit.emplace_back(&piece->Host());
  SceneObject* first = lit.empty() ? nullptr : lit.front().Get();
  if (first)
    frame_->Darken(std::move(lit));
  else
    frame_->Lighten();
  isTaskShown_ = false;
  frame_->talk->Say(TextOf(textId), first);
  // Cleared before the tap is awaited, since the tap of an earlier step has left it set.
  isHeard_ = false;
  frame_->talk->AwaitTap(reading, false, Bind(this, &BaseTeaching::Hear));
  co_await Until([this] { return isHeard_; });
}

Routine BaseTeaching::Offer(std::string textId, Ref<Component> piece) {
  HOTFIX_ROUTINE(textId, piece);
  constexpr double kSeen = 0.6;  // seconds for what it has done
  co_await Open();
  // A finger that still follows the last exercise uses nothing yet.
  co_await Until([this] { return practised->IsOpen() && !IsGameTouched(); });
  frame_->Darken({&piece->Host()}, {&piece->Host()});
  isTaskShown_ = false;
  frame_->talk->Say(TextOf(textId), &piece->Host(), true);
  isHeard_ = false;
  frame_->talk->AwaitTap(kReading, true, Bind(this, &BaseTeaching::Hear));
  co_await Until([this] { return isHeard_ || IsGameTouched(); });
  frame_->Lighten();
  if (isHeard_) co_return;
  co_await Until([this] { return !IsGameTouched(); });
  co_await Seconds(kSeen);
  frame_->talk->IsShow(false);
}

Routine BaseTeaching::ShowHow(std::vector<Ref<Component>> seen, int touches, double looking) {
  HOTFIX_ROUTINE(seen, touches, looking);
  if (coming_.IsRunning()) {  // some boards take their time
    frame_->Lighten();
    ShowTask(nullptr);
  }
  co_await Open();
  // Counts from here, so that right answers given in earlier steps don't end this one.
  rights_ = 0;
  bool isDark = false;  // from then on until the answer, whatever it has to wait for
  while (!rights_) {
    if (!practised->IsOpen()) {  // something is to be seen first
      isDark = false;
      frame_->Lighten();
      ShowTask(nullptr);
    }
    // Nothing moves in the way of the player's own finger. Where there is none, no frame passes: a
    // touch in it would not count.
    const auto isFree = [this] {
      return rights_ || isSpent_ || (practised->IsOpen() && Pointers::Fingers().empty());
    };
    if (!isFree()) co_await Until(isFree);
    if (rights_) break;
    // A spent board gets an empty gesture, so that it goes the same way as one the game has no
    // answer for: leave, load again, and show once more.
    const Gesture gesture = isSpent_ ? Gesture() : practised->Answer(true);
    if (gesture.fingers.empty()) {  // the board can't be solved any more
      co_await Leave();
      co_await Open();
      continue;
    }
    // A finger without places has nothing to touch yet. The loop waits until its `until` holds, or
    // just one frame if it has none, and then asks the game for a new answer.
    if (gesture.fingers[0].places.empty()) {
      if (!isDark) {
        frame_->Lighten();
        ShowTask(nullptr);
      }
      const auto isOver = gesture.fingers[0].until;
      co_await Until([this, isOver] { return rights_ || !isOver || isOver(); });
      co_await NextFrame();
      continue;
    }
    ShowTask(gesture.fingers[0].places[0].object.Get());
    isDark = true;
    // The exchange leaves 0 behind, so only the first showing waits for `looking`.
    showing_ = frame_->Start(frame_->Show(gesture, seen, std::exchange(looking, 0)));
    co_await Until([this] {
      return rights_ || !practised->IsOpen() || !Pointers::Fingers().empty() ||
             !showing_.IsRunning();
    });
    showing_.Stop();
    frame_->HideFingers();
    if (rights_ || !IsGameTouched()) continue;
    // Who draws or drags wants to see all of the board.
    if (gesture.fingers[0].places.size() > 1) {
      isDark = false;
      frame_->Lighten();
    }
    // With the default of 0 the count goes to -1 and on down, so touches set no limit. With 1, as
    // `Follow` passes, the first touch on the game ends the step.
    if (--touches == 0) break;
  }
  isTaskShown_ = false;
  frame_->talk->IsShow(false);
  frame_->Lighten();
  if (isSolved_) co_await Leave();
}

Routine BaseTeaching::Follow(std::function<bool()> isDone, std::vector<Ref<Component>> seen) {
  while (!isDone()) {
    co_await ShowHow(seen, 1);
    // The condition is tested again only when all fingers have lifted, not in the middle of a
    // drag.
    co_await Until([] { return Pointers::Fingers().empty(); });
  }
}

Routine BaseTeaching::Try(std::string hintId) {
  HOTFIX_ROUTINE(hintId);
  frame_->Lighten();
  ShowTask(nullptr);
  needsHint_ = false;
  // Set before the round begins: `WrongAction` and `GiveHint` ask for a hint only while this
  // holds.
  isAlone_ = true;
  co_await Open();
  while (!isSolved_) {
    co_await NeedsHint();
    if (isSolved_) break;
    isTaskShown_ = false;
    frame_->talk->Say(TextOf(hintId), nullptr);
    // A spent board takes its leave with the hint still in the bubble; the task line comes back
    // for the fresh one.
    if (isSpent_) {
      co_await Leave();
      ShowTask(nullptr);
      co_await Open();
    } else {
      co_await HintIsOver();
      // Another mistake during the hint has set `needsHint_` again. The loop then goes straight to
      // the next hint, without the task line in between.
      if (!needsHint_) ShowTask(nullptr);
    }
  }
  isAlone_ = isTaskShown_ = false;
  frame_->talk->IsShow(false);
  co_await Leave();
}

Routine BaseTeaching::NeedsHint() {
  double waited = 0;  // not while there is something to be seen
  co_await Until([&] {
    // A touch starts the count again, and it stands still while the game isn't open. After 15 idle
    // seconds, 3 of animation and 5 more idle ones it has reached 20, and the next idle frame
    // brings the hint.
    if (IsGameTouched())
      waited = 0;
    else if (practised->IsOpen())
      waited += Clock::Delta();
    return isSolved_ || needsHint_ || waited > kStuck;
  });
}

Routine BaseTeaching::HintIsOver() {
  needsHint_ = isNewQuestion_ = false;
  const double read = Clock::Time() + kHint;
  co_await Until([&] {
    // A touch ends the hint only once its 2.5 seconds are over; a finger that came down after 1
    // second and still rests there ends it at 2.5.
    return isSolved_ || needsHint_ || isNewQuestion_ || (Clock::Time() >= read && IsGameTouched());
  });
}
