// The part of the root node that counts: points, combo and time.
#include <algorithm>
#include <utility>

#include "game/SingleGamePlayer.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "game/top/GameRoundNode.h"
#include "game/top/GameTop.h"
#include "game/top/TopBaseOption.h"
#include "ui/NodeManager.h"
#include "ui/TipManager.h"

namespace {

SingleGamePlayer& Player() { return SingleGamePlayerManager::GetSelfPlayer(); }

// Rounds that were skipped get a 0, because resizing fills the gap: a list of one entry that takes
// 2 answers for round 3 becomes four long, with 0, 0 and 2 at its end. The round must not be
// negative, since the cast would turn it into a huge index.
void CountIn(std::vector<int>& byRound, int round, int count) {
  const auto at = static_cast<size_t>(round);
  if (byRound.size() <= at) byRound.resize(at + 1);
  byRound[at] += count;
}

}  // namespace

// ---- Answers

void SingleGameRootNode::RightAction(int resultCount, int targetItemId) {
  HOTFIX(resultCount, targetItemId);
  // Answers that come during the countdown, an animation or after the end change neither score nor
  // statistics.
  if (curGameState != SingleGameStatu::GamePlaying) return;
  SingleGamePlayer& player = Player();
  CountIn(player.allRoundRightCountList, Model().currentRoundIndex, resultCount);
  const auto& combo = Model().gameConfig->gameComboConfig;
  // The combo is counted before the points, since the multiplier passed to the game just below has
  // to include this answer.
  RefreshComboData(combo ? &*combo : nullptr);
  const int points = currentSingleGame->GetCurrentScoreDiffByRight(resultCount, targetItemId,
                                                                   player.comboCountMultiple);
  player.currentScore += points;
  player.currentPlusScore = points;
  player.currentRoundPlusScore += points;
  gameTop->ChangeScore();
  GameTopRefresh();
  // Asked last, so that the answer that ends the round has already been scored.
  if (currentSingleGame->IsRoundOver(true)) GameRoundOver(true, false);
}

void SingleGameRootNode::WrongAction(int resultCount, int targetItemId) {
  HOTFIX(resultCount, targetItemId);
  if (curGameState != SingleGameStatu::GamePlaying) return;
  SingleGamePlayer& player = Player();
  CountIn(player.allRoundWrongCountList, Model().currentRoundIndex, resultCount);
  player.ComboStop();
  const int penalty = currentSingleGame->GetCurrentScoreDiffByWrong(resultCount, targetItemId);
  // Read before the deduction: with a score of 0 there is nothing to lose, and the top doesn't
  // show a change. The score stops at 0 but the differences keep the full penalty: 3 points less 5
  // give 0, with -5 noted.
  const bool isFelt = player.currentScore > 0;
  player.currentScore = std::max(player.currentScore - penalty, 0);
  player.currentPlusScore = -penalty;
  player.currentRoundPlusScore -= penalty;
  if (isFelt && !Model().gameConfig->Mode().isBare) gameTop->ChangeScore();
  GameTopRefresh();
  if (currentSingleGame->IsRoundOver(false)) GameRoundOver(false, false);
}

void SingleGameRootNode::MissAction(int resultCount) {
  HOTFIX(resultCount);
  // A miss breaks the combo but costs no points, and doesn't ask whether the round is over.
  if (curGameState == SingleGameStatu::GamePlaying) Player().ComboStop();
}

void SingleGameRootNode::AddScore(int points) {
  HOTFIX(points);
  if (curGameState != SingleGameStatu::GamePlaying) return;
  // These points leave the last difference and the sum of the round as they are.
  Player().currentScore += points;
  GameTopRefresh();
}

void SingleGameRootNode::GameRoundOver(bool isRoundSuccess, bool timeEnd) {
  HOTFIX(isRoundSuccess, timeEnd);
  // Without a running routine nobody would carry out the end, and after the verdict it comes too
  // late.
  if (!rounds_.IsRunning() || verdict_) return;
  if (timeEnd) {
    // The flag is set after this call, so a round end that the game reports from within it is
    // still accepted below. A second time-up doesn't tell the game again.
    if (isRoundOpen_ && !ending_ && !isTimeUp_) currentSingleGame->TimeUp();
    isTimeUp_ = true;
    currentSingleGame->CloseRound();
    return;
  }
  // The first report of a round counts; later ones, or those after time-up, are dropped.
  if (!isRoundOpen_ || ending_ || isTimeUp_) return;
  // In an endless play whose level goes on with the next question, the board stays open and the
  // clock runs on, unless this result ends the play.
  const bool isBoardKept =
      IsEndless() && currentSingleGame->levelWithQuestion && !Judge(isRoundSuccess).isOver;
  if (!isBoardKept) {
    currentSingleGame->CloseRound();
    if (currentSingleGame->clockRests) SetClock(false);
  }
  ending_ = isRoundSuccess;
}

// ---- Points

void SingleGameRootNode::RefreshComboData(const GameComboConfig* comboConfig) {
  if (comboConfig) Player().CountCombo(*comboConfig, Clock::UnixMillis());
}

void SingleGameRootNode::CaculateRoundFinalScore(bool isSuccess) {
  HOTFIX(isSuccess);
  const GameConfig& config = *Model().gameConfig;
  SingleGamePlayer& player = Player();
  if (isSuccess) {
    const int bonus = config.roundConfig.roundSuccessScore;
    player.currentScore += bonus;
    // The safe score moves up even without a bonus, hence before the return. It is what a failed
    // round falls back to.
    player.safeScore = player.currentScore;
    if (bonus <= 0) return;
    player.currentPlusScore = bonus;
    gameTop->ChangeScore();
  } else if (config.TakesPointsBack()) {
    // The exchange yields the old score while setting the new one: with 130 points and a safe
    // score of 100, the score becomes 100 and 30 are shown as lost.
    const int lost = std::exchange(player.currentScore, player.safeScore) - player.safeScore;
    if (lost <= 0) return;
    player.currentPlusScore = -lost;
    gameTop->ChangeScore();
    TipManager::Toast("game.takenBack");
  }
}

void SingleGameRootNode::CaculateGameFinalScore() {
  HOTFIX();
  SingleGamePlayer& player = Player();
  // Each part loses its fraction before they are added: 10.7 and 5.6 would give 15, not 16.
  const int more = static_cast<int>(Model().GetTimeScore()) +
                   static_cast<int>(Model().GetErrorLeftScore(player.currentWrongCount));
  player.currentScore += more;
  gameTop->TurnTimeIntoPoints(more);
}

// ---- Time

bool SingleGameRootNode::HasClock() const {
  return gameTop->gameTopTemplate && gameTop->gameTopTemplate->openGameTime &&
         Common().gameTime > 0;
}

// A round begins: the first one starts the time of the play, and in endless plays each one that of
// its level.
void SingleGameRootNode::StartClock() {
  // The exchange returns the old flag, so this is true for one call per play until the flag is
  // reset.
  const bool isFirst = !std::exchange(hasBegun_, true);
  if (isFirst || IsEndless()) {
    Model().levelTime = 0;
    gameTop->StartCountDown();
  }
  if (isFirst && IsEndless() && Common().unlimitGameTime > 0)
    limitAt_ = Clock::RealTime() + Common().unlimitGameTime;
  SetClock(true);
}

void SingleGameRootNode::OnFrame() {
  // Nothing is counted while the focus is lost; OnFocus adds that time in one piece.
  if (!currentSingleGame || IsRelaxGame || lostFocusAt_ >= 0) return;
  // A resting clock adds 0, but the limit of an endless play below is still checked.
  CountTime(isClockRunning_ ? Clock::Delta() : 0);
  if (limitAt_ <= 0 || !Clock::HasCome(limitAt_)) return;
  // Half a second to read that the time is over.
  if (!isLimitShown_) {
    // The first pass shows the banner and moves the limit, the second ends the play: a limit at 60
    // shows it at 60 and ends at 60.5. Setting the limit to 0 then keeps the end from being called
    // again.
    isLimitShown_ = true;
    limitAt_ += 0.5;
    if (auto* banner = NodeManager::OpenFloatNode<GameRoundNode>())
      banner->Play(false, false, false, true);
  } else {
    limitAt_ = 0;
    SingleGameManager::Instance().TimeUpGameOver();
  }
}

// Whoever was away has played no longer than the clock allows.
void SingleGameRootNode::CountTime(float seconds) {
  // With 3 seconds left, 10 seconds away count as 3.
  if (HasClock()) seconds = std::min(seconds, RemainTime());
  Model().playTime += seconds;
  Model().levelTime += seconds;
  if (isClockRunning_ && HasClock() && RemainTime() <= 0)
    SingleGameManager::Instance().TimeUpGameOver();
}

// The game stands still while the user is away, but that time counts as played.
void SingleGameRootNode::OnFocus(bool isFocus) {
  if (IsRelaxGame) return;
  Clock::SetScale(isFocus ? 1 : 0);
  if (!isFocus) {
    lostFocusAt_ = Clock::RealTime();
    return;
  }
  // A focus gained without a loss before it has no start to measure from.
  if (lostFocusAt_ < 0) return;
  // Putting back -1 also lets OnFrame count again.
  const double away = Clock::RealTime() - std::exchange(lostFocusAt_, -1);
  if (!currentSingleGame || !isClockRunning_) return;
  gameTop->PauseCountDown();  // it goes on at another second
  CountTime(static_cast<float>(away));
  // If the absence used up the time, CountTime has already called for the end, and there is no
  // loss to show.
  if (HasClock() && RemainTime() > 0) gameTop->baseOption->ShowLostTime(static_cast<float>(away));
}
