/*
 * Carries one play of a game from its start to its result. LoadGame builds the game, ends whatever
 * this node still ran and hands over to Play, which counts down, lets PlayRounds run as a routine
 * of its own and then goes on to Finish. The two routines meet in shared fields: a finished round
 * leaves its outcome in ending_, Judge turns that into a Verdict, and verdict_ or isTimeUp_ ends
 * the play. Finish then settles it by the mode's settler: with the server, with an event for the
 * evaluation, or with a result page alone. EndPlay puts all this state back and has to run before
 * the next CreateGame. Relax games skip countdown, verdict and settlement and only load and begin
 * their board.
 */
#include "game/play/SingleGameRootNode.h"

#include <cmath>

#include "foundation/AudioManager.h"
#include "foundation/LogUtils.h"
#include "game/GameEvents.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/GameResult.h"
#include "game/play/GameSettling.h"
#include "game/play/ResultPage.h"
#include "game/play/SingleGameManager.h"
#include "game/play/UnsentPlays.h"
#include "game/top/GameMenuNode.h"
#include "game/top/GameRoundNode.h"
#include "game/top/GameStartCountDownNode.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "net/MessageProcessor.h"
#include "net/protocol/statistics.pb.h"
#include "net/protocol/wrappers.pb.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE_RECORD(UnlimitUpgradeInfo, IsSuccess, isLevelUp, NextRoundConfig)
EXPOSE(SingleGameRootNode, gamePnl, gameTop, currentSingleGame, curGameState, IsRelaxGame, SetClock,
       IsClockRunning, HasClock, RemainTime, RightAction, WrongAction, MissAction, GameRoundOver,
       SetGameStatu, GameTopRefresh, CaculateRoundFinalScore, CaculateGameFinalScore, GameExit,
       GameExitInEvalMode, GameReset, NextPoint, OpenReturnPage, GamePass, Play, AddScore)

namespace {

void LogStep(const char* step) { LogUtils::Log(std::string("游戏流程/状态变化：") + step); }

// False when no game is current, when the page doesn't open or when it refuses the reply. Settle
// relies on that to leave the game instead of stopping at an empty screen.
bool OpenResult(std::shared_ptr<const wire::Msg_S2C> reply) {
  if (!SingleGameManager::Instance().currentGame) return false;
  auto* page = dynamic_cast<ResultPage*>(NodeManager::OpenFloatNode("GameSettleNode"));
  return page && page->Show(std::move(reply));
}

}  // namespace

// ---- Opening and closing

bool SingleGameRootNode::LoadGame(const wire::RequestStartGame_S2C& start,
                                  std::unique_ptr<GameConfig> config) {
  // Nobody can play what it teaches: who leaves the game would come back to it.
  NodeManager::CloseNode("GameTeachingNode", false);
  // Settings that aren't whole end the attempt without a toast from here; missing settings or a
  // missing prefab get the toast below. In each case the running play has not been touched yet.
  if (config && !config->IsWhole()) return false;
  SingleGameBase* game = config ? MakeGame(start.game_id()) : nullptr;
  if (!game) {
    TipManager::Toast("150500210");
    return false;
  }
  NodeManager::CloseNode("TrainInfoNode", false);
  SingleGameManager::Instance().DestroyAllGameSettleNode();
  auto* root = NodeManager::OpenFloatNode<SingleGameRootNode>();
  if (!root) {
    // The new game has no parent in the scene at this point, so nothing else would remove it.
    game->Host().Destroy();
    return false;
  }
  // The node may be one that is already open with a play on it. That play must end before
  // CreateGame overwrites currentSingleGame, or its routines would go on with the new game.
  root->EndPlay();
  SingleGameManager::Instance().singleGameRootNode = root;
  root->IsRelaxGame = start.game_type() == wire::GAME_TYPE_RELAX_GAME;
  try {
    root->CreateGame(*game, start, std::move(config));
  } catch (const std::exception& fault) {
    // CreateGame sets currentSingleGame before it calls into the game, so GiveUp has a game to
    // name even when Init throws. The result is still true, because the old play is gone and this
    // node has taken over.
    root->GiveUp(fault.what());
  }
  return true;
}

// Not part of the scene yet: a game that can't be made must not end the one that runs.
SingleGameBase* SingleGameRootNode::MakeGame(int gameId) {
  const std::string name = "SingleGame" + std::to_string(gameId);
  const std::string folder = GameConfig::FolderOf(gameId);
  BundleManager& bundles = BundleManager::Instance();
  SceneObject* made = bundles.GetGameObjectByUI(folder + "/Prefab/" + name);
  if (!made) return nullptr;
  auto* game = made->Get<SingleGameBase>();
  if (game) {
    game->SetSpriteAB(bundles.GetSpriteBundle("DefaultLoad", folder));
  } else {
    // The prefab exists but lacks the component. The object is destroyed here, and the null that
    // is returned makes LoadGame show its toast.
    LogUtils::LogError("找不到预制体上包含的SingleGameBase组件: " + name);
    made->Destroy();
  }
  return game;
}

void SingleGameRootNode::Init() {
  HOTFIX();
  Node::Init();
  UIUtils::ShowWhole(Host());
  Listen<wire::GameUseHelp_S2C>(this, [this](const wire::GameUseHelp_S2C&) {
    // An answer to a help request can arrive when no game is there to take it.
    if (currentSingleGame) currentSingleGame->HelpResponse();
  });
}

void SingleGameRootNode::CreateGame(SingleGameBase& game, const wire::RequestStartGame_S2C& start,
                                    std::unique_ptr<GameConfig> config) {
  curGameState = SingleGameStatu::None;
  begun = DateTime::Now();
  currentSingleGame = &game;
  game.currentGamePage = this;
  game.referee = this;
  game.Host().SetParent(gamePnl.Get());
  game.Host().SetFirst();
  SingleGameManager::Instance().currentGame = &game;
  game.Init();
  // Open reads the settings by reference, so it has to come before GameInit, which takes them over
  // and leaves the pointer empty.
  game.Open(*config);
  game.GameInit(std::move(config));
  Model().gameRecordId = start.record_id();
  Model().trainId = start.train_id();
  gameTop->RefreshGameTop();
  // A relax game is playable at once: no countdown, no PlayRounds and so no verdict_. Its
  // GameReset uses the same two steps again.
  if (IsRelaxGame)
    BeginAnew();
  else
    play_ = Start(PlayGuarded());
}

void SingleGameRootNode::BeginAnew() {
  currentSingleGame->LoadRound();
  currentSingleGame->BeginRound();
}

// Whatever the old play has begun ends here; its game goes with all that it made.
void SingleGameRootNode::EndPlay() {
  // The routines stop before the fields are reset. Otherwise one of them could wake up on an
  // emptied ending_ or verdict_ and carry on with a play that is over.
  for (Routine* running : {&play_, &rounds_, &leaving_}) running->Stop();
  if (settling_) settling_->Host().Destroy();
  ending_.reset();
  verdict_.reset();
  isTimeUp_ = isRoundOpen_ = false;
  isClockRunning_ = false;
  limitAt_ = 0;
  isLimitShown_ = hasBegun_ = isGivenUp_ = false;
  NodeManager::CloseNode<GameStartCountDownNode>(false);
  NodeManager::CloseNode<GameRoundNode>(false);
  NodeManager::CloseNode<GameMenuNode>(false);
  // A node that has just been opened has no game yet; for it, resetting the fields is all there is
  // to do.
  if (!currentSingleGame) return;
  gameTop->PauseCountDown();
  currentSingleGame->EndRound();
  if (curGameState != SingleGameStatu::GameOver) currentSingleGame->GameStop();
  currentSingleGame->Close();
}

void SingleGameRootNode::Close(bool isActiveClose) {
  HOTFIX(isActiveClose);
  EndPlay();
  Node::Close(isActiveClose);
  RuntimeTool::SetStatusBarActivity(true, false, false, false);
}

void SingleGameRootNode::OnDestroy() {
  // The time scale belongs to the whole app and not to this node, so it goes back to 1 if the node
  // is destroyed while the focus is still marked as lost.
  if (lostFocusAt_ >= 0) Clock::SetScale(1);
  EndPlay();
  Node::OnDestroy();
}

// ---- The play

// What throws before the play is over, such as a board that can't be made, is a fault in the game's
// data.
Routine SingleGameRootNode::PlayGuarded() {
  // The awaited routine yields false when it has thrown, as Play does itself when the rounds break
  // off without a verdict.
  if (!co_await Play()) GiveUp("the play broke off");
}

// No time passes while the user reads that the game must be left.
void SingleGameRootNode::GiveUp(const std::string& why) {
  // Only the first fault of a play is reported; later ones return here until EndPlay clears the
  // flag.
  if (std::exchange(isGivenUp_, true)) return;
  play_.Stop();
  rounds_.Stop();
  SetClock(false);
  limitAt_ = 0;
  gameTop->PauseCountDown();
  currentSingleGame->EndRound();
  // Qualified on purpose: the plain name would call this method again, which would return at the
  // check above and report nothing.
  GameReferee::GiveUp("game " + std::to_string(currentSingleGame->GameId()) + ": " + why);
}

Routine SingleGameRootNode::Play() {
  HOTFIX_ROUTINE();
  LogStep("GameStart");
  GameTopRefresh();
  currentSingleGame->LoadRound();
  const bool isBoardSeen = SingleGameManager::IsFirstPlayEnter();
  // Not awaited: the board comes in while the countdown runs. PlayRounds is told so and leaves
  // this animation out for the first round.
  if (isBoardSeen) (void)Start(currentSingleGame->PlaySceneAnimation(true, false));
  gameTop->baseOption->DisableMenuButton(true);
  co_await CountDown();
  rounds_ = Start(PlayRounds(isBoardSeen));
  // Three things end the wait: a verdict, time-up, or rounds that stopped by themselves. Time-up
  // has to wait while ending_ is set, so an answer given just before the clock ran out is still
  // judged and scored.
  co_await Until([this] { return verdict_ || (isTimeUp_ && !ending_) || !rounds_.IsRunning(); });
  // PlayRounds returns only after setting verdict_, so rounds that stopped with neither a verdict
  // nor time-up have failed. The exception takes PlayGuarded to GiveUp.
  if (!verdict_ && !isTimeUp_) throw std::runtime_error("a round can't be played");
  rounds_.Stop();
  co_await Finish();
}

Routine SingleGameRootNode::CountDown() {
  isCountedDown_ = false;
  GameStartCountDownNode::OpenCountDown(Bind(this, [this] { isCountedDown_ = true; }));
  // On the board, wherever the game has that.
  auto* const countDown = NodeManager::GetNode<GameStartCountDownNode>();
  const SceneObject* const board = currentSingleGame->Host().FindBelow("board");
  // Moves the countdown by the vertical distance between the two centres. With the board's centre
  // at y 300 and this node's at 400 the offset is -100. Without an active board it stays where it
  // is.
  if (countDown && board && board->IsActive())
    countDown->content->SetOffset(
        {0, board->WorldRect().Center().y - Host().WorldRect().Center().y});
  // The node can also disappear without its callback having come; waiting for the callback alone
  // would then hold up the play for good.
  co_await Until(
      [this] { return isCountedDown_ || !NodeManager::GetNode<GameStartCountDownNode>(); });
}

// Ends with the play's last round; time-up cuts it short wherever it stands.
Routine SingleGameRootNode::PlayRounds(bool isBoardSeen) {
  // One turn of this loop is one board. The inner loop turns more than once per board only in
  // endless modes whose game has levelWithQuestion, where the next question appears on the same
  // board.
  while (true) {
    LogStep("GameRoundStart");
    GameTopRefresh();
    if (!isBoardSeen) {
      ShowBanner();
      SetGameStatu(SingleGameStatu::GameAnimationPlaying);
      co_await currentSingleGame->PlaySceneAnimation(true, false);
    }
    isBoardSeen = false;
    StartClock();
    SetGameStatu(SingleGameStatu::GamePlaying);
    // Finish reads this at time-up to decide whether a round is still open and may need its score.
    isRoundOpen_ = true;
    currentSingleGame->BeginRound();

    while (isRoundOpen_) {
      co_await Until([this] { return ending_.has_value(); });
      const Verdict verdict = Judge(*ending_);
      if (*ending_) ++SingleGamePlayerManager::GetSelfPlayer().rightRoundCount;
      CaculateRoundFinalScore(*ending_);
      GameTopRefresh();  // the target is reached before the next one takes its place
      if (verdict.isOver) {
        isRoundOpen_ = false;
        verdict_ = verdict;
        co_return;
      }
      // Noted beforehand, because GetNextRoundConfig may move the index; the comparison below
      // tells ChangeLevel whether it did.
      const int level = Model().currentRoundIndex;
      GameRoundConfig* next = Model().GetNextRoundConfig(verdict.isSuccess);
      if (IsEndless()) ChangeLevel(verdict.isSuccess, next, Model().currentRoundIndex != level);
      // Cleared once the round is judged and scored. Left set, it would make the inner loop judge
      // the same answer again and would keep time-up from ending the play while the board leaves.
      ending_.reset();
      if (IsEndless() && currentSingleGame->levelWithQuestion) {
        Model().RefreshRoundData(next);  // the board stays; the next question has the new settings
      } else {
        isRoundOpen_ = false;
        co_await LeaveRound(verdict.isSuccess);
        // The model takes the new settings only after LeaveRound, so the old board leaves under
        // its own; LoadRound then builds from the new ones.
        Model().RefreshRoundData(next);
        SingleGamePlayerManager::GetSelfPlayer().islastWrong = verdict.isSuccess;
        currentSingleGame->LoadRound();
      }
    }
  }
}

// A board that never goes holds nobody up.
Routine SingleGameRootNode::LeaveRound(bool isSuccess) {
  constexpr double kLongest = 10;
  SetGameStatu(SingleGameStatu::GameAnimationPlaying);
  GameTopRefresh();
  currentSingleGame->EndRound();
  leaving_.Stop();
  leaving_ = Start(ClearBoard(isSuccess));
  co_await Until([this, latest = Clock::Time() + kLongest] {
    // The deadline is a matter of time and not of an event, so the clock is asked to wake this
    // wait by then.
    Clock::WakeIn(latest - Clock::Time());
    // A game with staysForResult isn't waited for: ClearBoard is stopped right away, and that
    // doesn't count as hanging.
    return !leaving_.IsRunning() || currentSingleGame->staysForResult || Clock::Time() >= latest;
  });
  if (leaving_.IsRunning() && !currentSingleGame->staysForResult)
    Log::Error("Game " + std::to_string(Common().gameId) + " hangs: its board doesn't go");
  leaving_.Stop();
  SetGameStatu(SingleGameStatu::GameRoundOver);
  RunGuarded(*currentSingleGame, "RoundOver", [this] { currentSingleGame->RoundOver(); });
}

Routine SingleGameRootNode::ClearBoard(bool isSuccess) {
  // The marks for the answer have to be seen before the animation takes the board away.
  co_await Until([this] { return currentSingleGame->Marks().IsSeen(); });
  co_await currentSingleGame->PlaySceneAnimation(false, isSuccess);
}

SingleGameRootNode::Verdict SingleGameRootNode::Judge(bool isSuccess) const {
  using Advance = GameModeRow::Advance;
  const GameCheckPointDataModel& model = Model();
  const Advance advance = model.gameConfig->Mode().advance;
  const int index = model.currentRoundIndex;
  const bool isListed = advance == Advance::Listed || advance == Advance::UpAndDown;
  const SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  const int limit = Common().maxWrongCount;
  // maxWrongCount is the number of mistakes that are forgiven: with 3, the fourth ends the play.
  // With 0 the first one does, and a negative value sets no limit. UpAndDown is never ended by
  // mistakes.
  const bool isSpent =
      advance != Advance::UpAndDown && limit >= 0 && player.currentWrongCount > limit;
  // Listed rounds are over after the last one, however it was answered: of 5 rounds, index 4 gives
  // 4 + 1 >= 5. The last answer alone decides isSuccess.
  if (isListed && index + 1 >= Common().allRoundNum) return {isSuccess, true};
  // A ladder ends when its top step is solved: with 8 entries, a right answer at index 7. A right
  // answer ends no play for its mistakes, since isSpent is looked at only after a wrong one.
  if (isSuccess)
    return {true, advance == Advance::Ladder &&
                      index + 1 == static_cast<int>(Common().allRoundByLevel.size())};
  return {false, isSpent};
}

void SingleGameRootNode::ChangeLevel(bool isSuccess, GameRoundConfig* next, bool isAnother) {
  // Both flags carry isSuccess, so isLevelUp is set after a right answer even if the index stayed.
  // Whether it moved is in isAnother, which only decides on the banner.
  unlimitUpgradeInfo = {isSuccess, isSuccess, next};
  currentSingleGame->SetUpgradeStatus();
  if (isAnother && Common().gameMode == wire::BRAIN_ACTIVE)
    if (auto* banner = NodeManager::OpenFloatNode<GameRoundNode>())
      banner->Play(false, isSuccess, false, false);
  // Each question of an endless play has its own time, so this is reset before the countdown
  // starts again.
  Model().levelTime = 0;
  GameTopRefresh();
  gameTop->StartCountDown();
}

void SingleGameRootNode::ShowBanner() {
  const GameCommonConfig& common = Common();
  const bool isBare = Model().gameConfig->Mode().isBare;
  // A play of a single round gets neither banner nor sound, unless its mode is bare; then it can
  // still have the sound.
  if (common.allRoundNum <= 1 && !isBare) return;
  if (common.allRoundNum > 1 && Model().gameConfig->Mode().hasBanner &&
      common.gameType != wire::GAME_TYPE_SPEED_READING_TRAINING)
    if (auto* banner = NodeManager::OpenFloatNode<GameRoundNode>())
      banner->Play(false, false, false, false);
  // Endless plays sound only before any time has been played, not at each new board.
  if (!IsEndless() || Model().playTime == 0)
    AudioManager::Instance().PlayTempSound("GameRoundStart");
}

Routine SingleGameRootNode::Finish() {
  LogStep("GameOver");
  SetClock(false);
  limitAt_ = 0;
  gameTop->PauseCountDown();
  // From here on the play can only be settled.
  gameTop->baseOption->DisableMenuButton(false);
  const GameModeRow& mode = Model().gameConfig->Mode();
  // The evaluation waits for whoever reads the menu, and shows the last board until it goes on.
  const bool isEvaluated = mode.settler == GameModeRow::Settler::Evaluation;
  if (!isEvaluated) NodeManager::CloseNode<GameMenuNode>();
  // Has to be noted before verdict_ is filled in for time-up, because afterwards the two cases
  // look the same.
  const bool isAnswered = verdict_.has_value();
  // A round's own bonus belongs to an answered one, or to one that only the clock ends.
  const bool isEarned = isAnswered || currentSingleGame->roundEnds == RoundEnd::Clock;
  if (!isAnswered) {
    const int score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
    // At time-up the score decides: with a target of 100, a score of 100 wins and 99 loses. An
    // endless play is never won this way.
    verdict_ = {!IsEndless() && score >= Common().levelUpScore, true};
    // An open round is scored if the clock is its regular end, or if the play is lost. A play won
    // by time-up over an unanswered board gets nothing for that board.
    if (isRoundOpen_ && (isEarned || !verdict_->isSuccess))
      CaculateRoundFinalScore(verdict_->isSuccess);
    isRoundOpen_ = false;
  }
  if (!isAnswered) gameTop->ShowTimeUp();
  // A bare mode gets its final score for any answered end, even a failed one; the others get it
  // only for success, which may come from time-up.
  if (mode.isBare ? isAnswered : verdict_->isSuccess) CaculateGameFinalScore();

  if (mode.settler == GameModeRow::Settler::Server) {
    // The app may be gone before the board is. The play is kept first: it counts without its
    // statistics.
    settling_ = SceneObject::Create("settling", &Host())->Add<GameSettling>();
    settling_->Begin(Settlement(), Common().gameLevel);
    KeepStatistics();
  } else if (mode.settler == GameModeRow::Settler::Nobody) {
    currentSingleGame->SendTestGameDate();
  }
  if (isAnswered && verdict_->isSuccess && Common().gameMode == wire::BRAIN_ACTIVE) {
    if (auto* banner = NodeManager::OpenFloatNode<GameRoundNode>())
      banner->Play(false, false, true, false);
    // Gives the banner half a second before the board starts to leave.
    co_await Seconds(0.5);
  }
  // Time-up may win a play, but then nobody has solved the board.
  if (!isEvaluated) co_await LeaveRound(isAnswered && verdict_->isSuccess);

  if (mode.settler == GameModeRow::Settler::Server) {
    co_await Settle();
    co_return;
  }
  SetGameStatu(SingleGameStatu::GameOver);
  currentSingleGame->GameStop();
  if (mode.settler == GameModeRow::Settler::Nobody) {
    OpenResult(nullptr);
    co_return;
  }
  GameEvents::Evaluated result;
  result.gameId = Common().gameId;
  result.score = static_cast<float>(SingleGamePlayerManager::GetSelfPlayer().currentScore);
  // The target takes in the bonus for remaining time, except in bare modes: 80 with a bonus of 20
  // is reported as 100.
  result.levelUpScore =
      static_cast<float>(Common().levelUpScore + (mode.isBare ? 0 : Common().surplusTimeScore));
  // Whole seconds only. A play of 0.8 seconds counts as 0 and leaves the efficiency at its
  // default; otherwise a negative efficiency is raised to 0.
  result.seconds = std::trunc(Model().playTime);
  if (result.seconds > 0)
    result.efficiency = std::max(currentSingleGame->GetDepthEvalEfficency(), 0.f);
  GameEvents::evaluationGameOver(result);
}

// ---- The settlement

wire::ReportGameSettle_C2S SingleGameRootNode::Settlement() {
  using PassId = GameModeRow::PassId;
  const GameCommonConfig& common = Common();
  SingleGamePlayer& player = SingleGamePlayerManager::GetSelfPlayer();
  // Raised to 0 in the player and not just in the request, so that the statistics, which are put
  // together later, report the same score.
  player.currentScore = std::max(player.currentScore, 0);
  const int index = Model().currentRoundIndex;
  const PassId pass = Model().gameConfig->Mode().passId;
  wire::ReportGameSettle_C2S request;
  request.set_game_id(common.gameId);
  request.set_game_mode(common.gameMode);
  request.set_record_id(Model().gameRecordId);
  request.set_score(player.currentScore);
  request.set_level_up_score(ReportedTarget());
  request.set_remain_time(static_cast<int>(RemainTime()));
  // What names the round depends on the mode: its index, the entry of allRoundByLevel at that
  // index, or the round's own id. With entries 4, 7, 9 and index 1, Listed sends 7. An index past
  // the end throws instead of sending a stray value.
  request.set_pass_id(pass == PassId::Index ? index
                      : pass == PassId::Listed
                          ? common.allRoundByLevel.at(static_cast<size_t>(index))
                          : Model().gameConfig->roundConfig.roundId);
  return request;
}

Routine SingleGameRootNode::Settle() {
  LogStep("RequestSettle");
  // Whatever a game does wrong in the end, its result is shown.
  const auto guarded = [this](const char* what, auto step) {
    RunGuarded(*currentSingleGame, what, step);
  };
  // Some games complete them while their board leaves.
  KeepStatistics();
  settling_->Cover();
  co_await Until([this] { return settling_->reply || settling_->isGivenUp; });
  // Reply and time are copied out, because the object that holds them is destroyed two steps on.
  const auto reply = settling_->reply;
  const double repliedAt = settling_->repliedAt;
  settling_->Host().Destroy();
  if (reply) {
    GameTopRefresh();
    // Counted from the arrival of the reply, so time that has already passed since then shortens
    // the wait. The refreshed top stays in view for that second.
    co_await Until([repliedAt] { return Clock::HasCome(repliedAt + 1); });
    guarded("SendDepth", [this] { currentSingleGame->SendDepth(); });
  } else {
    // The page that follows would take along the word on why there is no result.
    co_await Until([] { return !TipManager::GetCurrentShowTip(); });
  }
  SetGameStatu(SingleGameStatu::GameOver);
  guarded("GameStop", [this] { currentSingleGame->GameStop(); });
  AudioManager::Instance().StopMusic();
  // Some modes are answered without a result, and without an answer there is none.
  const bool hasResult = reply && (reply->has_settle_s2c() || reply->has_train_settle_s2c());
  // With false the server gets no message about leaving; the settlement has already been
  // requested. OpenResult isn't tried without a result.
  if (!hasResult || !OpenResult(reply)) GameExit(false);
}

void SingleGameRootNode::KeepStatistics() {
  const auto keep = [this] {
    wire::GameDepthData data;
    float charted = 0;
    // Games that have no statistics to give return false, and nothing is kept for them.
    // SendDepthMsg forgets a kept report once it has been answered.
    if (Model().FillDepthData(data, charted)) UnsentPlays::Keep(DepthReport(data, charted));
  };
  RunGuarded(*currentSingleGame, "FillDepthData", keep);
}

std::optional<float> SingleGameRootNode::BoardStays() const {
  return settling_ ? std::optional(settling_->BoardStays()) : std::nullopt;
}

// An exercise in reading reaches whatever it brings; the player has seen the level's own target.
int SingleGameRootNode::ReportedTarget() const {
  // With a target of 50 and a score of 37 such an exercise reports 37 as its target, and any other
  // play 50.
  const bool isExercise = Common().gameMode == wire::UN_LIMIT &&
                          Common().gameType == wire::GAME_TYPE_SPEED_READING_TRAINING;
  return isExercise ? SingleGamePlayerManager::GetSelfPlayer().currentScore : Common().levelUpScore;
}

wire::ReportGameDepthData_C2S SingleGameRootNode::DepthReport(const wire::GameDepthData& data,
                                                              float currentChatData) const {
  wire::ReportGameDepthData_C2S report;
  report.set_game_id(Common().gameId);
  report.set_game_level(Common().gameLevel);
  report.set_game_mode(Common().gameMode);
  report.set_game_record_id(Model().gameRecordId);
  report.set_score(SingleGamePlayerManager::GetSelfPlayer().currentScore);
  report.set_level_up_score(ReportedTarget());
  report.set_current_chat_data(currentChatData);
  *report.mutable_game_depth_data() = data;
  return report;
}

void SingleGameRootNode::SendDepthMsg(const wire::GameDepthData& data, float currentChatData) {
  HOTFIX(data, currentChatData);
  // Copied into the callback, because another play may be running, with other numbers in the
  // model, when the answer comes.
  const int recordId = Model().gameRecordId, gameId = Common().gameId;
  Request<wire::ReportGameDepthData_S2C>(
      this, DepthReport(data, currentChatData),
      [this, recordId, gameId](const wire::ReportGameDepthData_S2C& reply) {
        if (reply.game_id() != gameId) return;  // of one that had been kept
        // Comes before the check for the current play: the report has been answered even if its
        // play is long over.
        UnsentPlays::Forget(recordId);
        if (!currentSingleGame || Model().gameRecordId != recordId) return;  // of an earlier play
        if (auto* result = dynamic_cast<ResultPage*>(NodeManager::GetNode("GameSettleNode")))
          result->ShowDepthData(reply);
      });
}

// ---- Leaving, again, further

void SingleGameRootNode::GameExit(bool isSendGameExit) {
  HOTFIX(isSendGameExit);
  // Read before Close ends the game. A relax game counts as NONE, which also keeps it from the
  // messages below.
  const wire::GameMode mode = IsRelaxGame ? wire::NONE : Common().gameMode;
  if (isSendGameExit && !IsRelaxGame) {
    if (ModeRow(mode).settler == GameModeRow::Settler::Nobody) {
      currentSingleGame->SendTestGameDate();
    } else {
      wire::GameExit_C2S left;
      left.set_record_id(Model().gameRecordId);
      left.set_pass_id(Model().currentRoundIndex);
      left.set_score(SingleGamePlayerManager::GetSelfPlayer().currentScore);
      MessageProcessor::Send(left);
      // Bound to the lasting stage and not to this node, which is closed long before the 0.3
      // seconds are over.
      if (mode == wire::BRAIN_ACTIVE && curGameState != SingleGameStatu::GameOver)
        (void)UIUtils::DelayExecuteAction(0.3f, Bind(&Stage::Lasting(), [] {
                                            TipManager::OpenTip(TipType::AlertTip, "200200550");
                                          }));
    }
  }
  SetGameStatu(SingleGameStatu::GameOver);
  // These pages may lie open below with data from before the play, so they load it again.
  for (const char* page : {"GameReadyNode", "MoreTrainInfoNode"})
    if (Node* below = NodeManager::GetNode(page)) below->RequestData();
  // Has to come before Close, since OpenReturnPage reads the train id from the model of the
  // running game.
  if (!IsRelaxGame) OpenReturnPage(mode);
  Close(true);
  SingleGameManager::Instance().Clear();
}

void SingleGameRootNode::GameExitInEvalMode() {
  HOTFIX();
  // Unlike GameExit, this sends nothing, refreshes no page and opens none; what follows is left to
  // the caller.
  Close(true);
  SingleGameManager::Instance().Clear();
}

void SingleGameRootNode::OpenReturnPage(wire::GameMode mode) {
  HOTFIX(mode);
  // A tab of 0 means that the mode has no page to return to. Daily training goes to tab 4 in place
  // of its mode's own tab.
  int tab = ModeRow(mode).returnTab;
  if (mode == wire::TRAINING && Model().trainId == wire::DAILY) tab = 4;
  if (tab && TypeInfo::ByName("MainPage")) NodeManager::Open("MainPage.OpenMainPage", tab);
}

Pending SingleGameRootNode::GameReset() {
  HOTFIX_RESULT();
  // A relax game starts over on the spot, without a new request, so the caller gets an empty
  // Pending and has nothing to wait for.
  if (IsRelaxGame) {
    currentSingleGame->GameStop();
    BeginAnew();
    return {};
  }
  const GameCommonConfig& common = Common();
  const GameModeRow& mode = ModeRow(common.gameMode);
  SingleGameManager& manager = SingleGameManager::Instance();
  // Modes settled by the server need a new start from it; the Pending lets the button wait for the
  // answer. The present play goes on until the new one is loaded.
  if (mode.canRestart && mode.settler == GameModeRow::Settler::Server)
    return manager.RequestStartGame(common.gameMode, common.gameType, common.gameId,
                                    common.gameLevel);
  if (!mode.canRestart) return {};
  currentSingleGame->SendTestGameDate();  // as on leaving: what is finished counts
  manager.RequestTestGameStart(common.gameId);
  return {};
}

Pending SingleGameRootNode::NextPoint() {
  HOTFIX_RESULT();
  const GameCommonConfig& common = Common();
  if (common.gameMode != wire::CHALLENGE) return {};
  // Asks for one level more, 4 after 3. Whether that level exists isn't checked here.
  return SingleGameManager::Instance().RequestStartGame(common.gameMode, common.gameType,
                                                        common.gameId, common.gameLevel + 1);
}

void SingleGameRootNode::GamePass() {
  HOTFIX();
  // Passing works only while rounds are running: not during the countdown, and not once a verdict
  // stands, which it would overwrite.
  if (verdict_ || !rounds_.IsRunning()) return;
  currentSingleGame->CloseRound();
  // Without a point nothing has been reached.
  int& score = SingleGamePlayerManager::GetSelfPlayer().currentScore;
  score = std::max(score, 1);
  // The target is set to what has been reached, so the settlement reports a score that meets it:
  // 40 of 40, or 1 of 1 for a player who had none.
  Model().gameConfig->commonConfig.levelUpScore = score;
  // This ends the wait in Play, which stops the rounds and goes on to Finish as after an answered
  // last round.
  verdict_ = {true, true};
}

void SingleGameRootNode::SetGameStatu(SingleGameStatu state) {
  HOTFIX(state);
  curGameState = state;
}

void SingleGameRootNode::ShowTop(bool isShown) { gameTop->SetActive(isShown); }

void SingleGameRootNode::GameTopRefresh() {
  HOTFIX();
  gameTop->Refresh();
}

void SingleGameRootNode::SetTask(std::string_view text) { gameTop->SetTask(std::string(text)); }
