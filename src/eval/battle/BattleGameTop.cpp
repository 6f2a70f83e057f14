/*
 * Shows the state of a battle that BattleGamePageBase keeps: players, counts, turn, clock and
 * results. InitAllData has to come first, since it sets the page and both cards that the other
 * methods use. A finished game is kept in over_ while its result is on screen, and the next
 * RefreshGameRound applies its counts and any swap of sides. start_ holds the delayed start of the
 * clock, so that a new turn or a result can stop it. OnFrame draws the ring and the last seconds
 * from the timer itself.
 */
#include "eval/battle/BattleGameTop.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "eval/battle/BattleGameManager.h"
#include "eval/battle/BattleGamePageBase.h"
#include "eval/battle/BattleGamePlayer.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Timer.h"
#include "net/SocketClient.h"
#include "ui/CommonAnimationNew.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(BattleGameTop, battleGamePage, battleGamePlayer1, battleGamePlayer2, countDownTimer,
       timeRing, currentRoundTxt, currentGameCountTxt, gameResultTxt, gameStartPnl, btnMenu,
       btnLeave, startTxt, startGoalTxt, startSide, roundStartTip, waitTip, startTip)

void BattleGameTop::OnStart() {
  PopUp::OnStart();
  // The start panel hides itself when its animation ends; ShowStart switches it on again.
  startTip->lastEndAction = Bind(this, [this] { gameStartPnl->SetActive(false); });
  for (const auto& button : {btnMenu, btnLeave})
    PointerListener::Get(button)->onClick.Add(this, &BattleGameTop::Close);
}

// Doesn't close anything itself: the page decides whether to ask first or go home.
void BattleGameTop::Close() { battleGamePage->Leave(); }

void BattleGameTop::OnFrame() {
  const float length = countDownTimer->allLength;
  // With 7.5 of 30 seconds left the ring is a quarter full. Before the first turn the length may
  // be 0, which must not be divided by.
  timeRing->SetFillAmount(length > 0 ? std::clamp(countDownTimer->currentTime / length, 0.f, 1.f)
                                     : 0);
  constexpr int kLast = 5;
  // Rounded up, so 4.2 seconds count as 5 and 0 is reached only when the time is really up.
  const int seconds = static_cast<int>(std::ceil(countDownTimer->currentTime));
  // Acts once for each new whole second instead of in each frame, so the pulse isn't restarted all
  // the time. Any change outside the last five, also to 0, brings the normal colour back.
  if (std::exchange(seconds_, seconds) != seconds) {
    const bool isLast = countDownTimer->isTiming && seconds > 0 && seconds <= kLast;
    countDownTimer->SetTimeTextColor(Styles::ColorOf(isLast ? "wrong" : "ink"));
    SceneObject& clock = *timeRing->Host().Parent();
    if (isLast) Tween::Scale(clock, 1.08f, 0.1f).Then(Tween::Scale(clock, 1, 0.2f));
  }
  // Once the line is back, the server tells how the game stands.
  const bool isOffline =
      !SocketClient::GetSocketClient() || !SocketClient::Instance().IsConnected();
  // Only at the moment the line breaks, so a later round text isn't overwritten in the next frame.
  if (!std::exchange(isOffline_, isOffline) && isOffline && battleGamePage->gameRunning)
    currentRoundTxt->SetTextId("battle.offline");
}

void BattleGameTop::InitAllData(BattleGamePageBase* page) {
  battleGamePage = page;
  // Also sets games_ to 0, by which InitGameDataAndStart knows that the start hasn't been shown
  // yet.
  ShowCounts(0, 0, 0);
  countDownTimer->SetTimeText("");
  const wire::BattleUserInfo& opponent = BattleGameManager::Instance().opponentUserInfo;
  // The user gets the side the opponent doesn't have: opponent 0 gives 1, opponent 1 gives 0.
  battleGamePlayer1->Init(nullptr, opponent.battle_index() != 1);
  battleGamePlayer2->Init(&opponent, -1);
  // After Init of the second card, because the name is taken from there, already shortened.
  waitTip->SetText(
      MultilingualManager::Format("battle.theirs", battleGamePlayer2->nickNameTxt->GetText()));
}

BattleGamePlayer* BattleGameTop::GetPlayer(const std::string& userId) {
  for (const auto& player : {battleGamePlayer1, battleGamePlayer2})
    if (player->user.user_id() == userId) return player.Get();
  return nullptr;
}

void BattleGameTop::ShowCounts(int round, int game, int allGames) {
  games_ = allGames;
  currentRoundTxt->SetText(round ? MultilingualManager::Format("battle.round", round) : "");
  currentGameCountTxt->SetText(game ? MultilingualManager::Format("battle.game", game, games_)
                                    : "");
}

void BattleGameTop::SetSides(int opponentIndex) {
  // The sides given here are final; a swap still waiting in over_ would turn them round again at
  // the next turn.
  over_.Clear();
  battleGamePlayer1->SetSide(opponentIndex != 1);
  battleGamePlayer2->SetSide(opponentIndex == 1);
}

void BattleGameTop::InitGameDataAndStart(const wire::BattleGameStart_S2C& start) {
  countDownTimer->CloseTimer();
  countDownTimer->SetTimeText(std::to_string(start.first_round_time()));
  // Whoever has been away knows already that it has started.
  if (!games_) ShowStart(MultilingualManager::GetTextDescribeFromId("battle.start"));
  // After the check above, since this sets games_.
  ShowCounts(1, 1, start.all_game_count());
  start_.Stop();
  // For one second the full time stands still, then the clock runs.
  start_ = Start(StartCountDown(start.first_round_time()));
}

void BattleGameTop::ShowStart(const std::string& what) {
  startTxt->SetText(what);
  startGoalTxt->SetText(battleGamePlayer1->goalTxt->GetText());
  startSide->SetColor(battleGamePlayer1->TextColor());
  gameStartPnl->SetActive(false);  // begins anew
  gameStartPnl->SetActive(true);
}

Routine BattleGameTop::StartCountDown(int countDownTime) {
  co_await RealSeconds(1);
  countDownTimer->ResetTimer(true, static_cast<float>(countDownTime));
}

void BattleGameTop::RefreshGameRound(const wire::BattleRoundChange_S2C& turn) {
  // A start still waiting would otherwise reset the clock to the first turn's time during this
  // one.
  start_.Stop();
  // Must come before SetSides, which clears over_. On an ordinary turn over_ is empty and the
  // counts stay.
  if (over_.has_current_game_count())
    ShowCounts(0, over_.current_game_count(), over_.all_game_count());
  if (over_.is_change_over()) {
    // If the opponent had side 0, they now get 1 and the user 0. ShowStart follows because it
    // reads the user's new goal and colour.
    SetSides(1 - battleGamePlayer2->user.battle_index());
    ShowStart(currentGameCountTxt->GetText());
  }
  over_.Clear();
  currentRoundTxt->SetText(MultilingualManager::Format("battle.round", turn.current_game_round()));
  countDownTimer->ResetTimer(true, static_cast<float>(turn.current_game_round_time()));
}

void BattleGameTop::ShowTurn(bool isSelf) {
  gameResultTxt->SetActive(false);
  roundStartTip->SetActive(isSelf);
  waitTip->SetActive(!isSelf);
  battleGamePlayer1->turnMark->SetActive(isSelf);
  battleGamePlayer2->turnMark->SetActive(!isSelf);
  const BattleGamePlayer& player = isSelf ? *battleGamePlayer1 : *battleGamePlayer2;
  timeRing->SetBorder(14, player.SideColor());
  (isSelf ? roundStartTip : waitTip)->SetColor(player.TextColor());
}

void BattleGameTop::RefreshGameCount(const wire::BattleGameCountOver_S2C& over) {
  // A winner who is neither player gives null, which counts as lost.
  const BattleGamePlayer* winner = GetPlayer(over.winner_id());
  const bool isWon = winner == battleGamePlayer1.Get();
  ShowResult(isWon ? MultilingualManager::GetTextDescribeFromId("battle.wonGame")
                   : MultilingualManager::Format("battle.lostGame",
                                                 battleGamePlayer2->nickNameTxt->GetText()),
             isWon);
  // Kept for the next turn, so that counts and sides don't change under the result.
  over_ = over;
}

void BattleGameTop::GameOver(const std::string& textId, bool isWon) {
  TipManager::CloseTipByType(TipType::ChooseTip);  // nobody can give up any more
  ShowResult(MultilingualManager::GetTextDescribeFromId(textId), isWon);
  // The page has already cleared gameRunning, so this button leaves without a question.
  btnLeave->SetActive(true);
}

void BattleGameTop::ShowResult(const std::string& text, bool isWon) {
  constexpr float kWon = 72, kLost = 52;
  // Without this a countdown still waiting would start the clock behind the result.
  start_.Stop();
  countDownTimer->CloseTimer();
  countDownTimer->SetTimeText("");
  // Lets OnFrame empty the ring and take back the warning colour.
  countDownTimer->currentTime = 0;
  gameResultTxt->SetText(text);
  gameResultTxt->SetFontSize(isWon ? kWon : kLost);
  gameResultTxt->SetColor((isWon ? battleGamePlayer1 : battleGamePlayer2)->TextColor());
  gameResultTxt->SetActive(true);
  gameStartPnl->SetActive(false);
  roundStartTip->SetActive(false);
  waitTip->SetActive(false);
  for (const auto& player : {battleGamePlayer1, battleGamePlayer2})
    player->turnMark->SetActive(false);
}
