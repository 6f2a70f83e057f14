/*
 * Turns the server's battle messages into turn state and hands them to battleGameTop for display.
 * Init subscribes to the messages; Open then runs GameInit, which fills the top and marks the game
 * as running. GameStart settles who begins, RoundChange flips the turn, and GameCountOver,
 * GameOver and GaveUp take away the right to move. gameRunning decides how the user gets out:
 * while it is true, Leave asks first, and once it is false, Leave opens the main page.
 */
#include "eval/battle/BattleGamePageBase.h"

#include "account/UserInfoModel.h"
#include "eval/battle/BattleGameTop.h"
#include "foundation/AudioManager.h"
#include "home/MainPage.h"
#include "net/MessageProcessor.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(BattleGamePageBase, currentGameCount, allGameCount, isSelfRound, canOperation, gameRunning,
       battleGameTop, SendOperationAction, Leave)

namespace {
void Cheer() { AudioManager::Instance().PlaySound("GameSuccessSettle"); }
}  // namespace

void BattleGamePageBase::Init() {
  Page::Init();
  UIUtils::ShowWhole(Host());
  BindMsgListener();
}

void BattleGamePageBase::BindMsgListener() {
  Listen<wire::BattleGameStart_S2C>(this, &BattleGamePageBase::GameStart);
  Listen<wire::BattleAction_S2C>(this, &BattleGamePageBase::GetUserOperationAction);
  Listen<wire::BattleRoundChange_S2C>(this, &BattleGamePageBase::RoundChange);
  Listen<wire::BattleGameCountOver_S2C>(this, &BattleGamePageBase::GameCountOver);
  Listen<wire::BattleGameOver_S2C>(this, &BattleGamePageBase::GameOver);
  Listen<wire::BattleGameGaveUp_S2C>(this, &BattleGamePageBase::GaveUp);
  Listen<wire::BattleGameDataRecovery_S2C>(this, &BattleGamePageBase::Recover);
}

void BattleGamePageBase::Open() {
  Page::Open();
  GameInit();
}

void BattleGamePageBase::GameInit() {
  battleGameTop->InitAllData(this);
  gameRunning = true;
}

bool BattleGamePageBase::IsSelf(const std::string& userId) {
  return userId == UserInfoModel::Instance().userId;
}

void BattleGamePageBase::SetTurn(bool isSelf) {
  isSelfRound = canOperation = isSelf;
  battleGameTop->ShowTurn(isSelf);
}

void BattleGamePageBase::GameStart(const wire::BattleGameStart_S2C& start) {
  isSelfFirst_ = IsSelf(start.first_start_user_id());
  battleGameTop->InitGameDataAndStart(start);
  SetTurn(isSelfFirst_);
}

void BattleGamePageBase::RoundChange(const wire::BattleRoundChange_S2C& turn) {
  // A change that arrives after the end would start the clock and allow moves again.
  if (!gameRunning) return;
  // The top goes first: after a finished game it may swap the sides, and SetTurn then paints the
  // turn in the new colours.
  battleGameTop->RefreshGameRound(turn);
  SetTurn(!isSelfRound);
}

void BattleGamePageBase::GameCountOver(const wire::BattleGameCountOver_S2C& over) {
  currentGameCount = over.current_game_count();
  allGameCount = over.all_game_count();
  // No move until SetTurn runs again; gameRunning stays true because the match itself isn't over.
  canOperation = false;
  battleGameTop->RefreshGameCount(over);
  if (IsSelf(over.winner_id())) Cheer();
}

void BattleGamePageBase::GameOver(const wire::BattleGameOver_S2C& over) {
  gameRunning = canOperation = false;
  const bool isWon = IsSelf(over.winner_id());
  battleGameTop->GameOver(isWon ? "700101090" : "700101080", isWon);
  if (isWon) Cheer();
}

void BattleGamePageBase::GaveUp(const wire::BattleGameGaveUp_S2C& gaveUp) {
  if (!gameRunning) return;
  gameRunning = canOperation = false;
  // When the other player gives up, the user has won, and the page stays open to show it.
  if (!IsSelf(gaveUp.user_id())) return battleGameTop->GameOver("700101070", true);
  // gameRunning is already false, so this goes straight home. The tip is for a surrender the user
  // didn't ask for on this page.
  Leave();
  if (!isGivingUp_) TipManager::OpenTip(TipType::AlertTip, "battle.away");
}

void BattleGamePageBase::Recover(const wire::BattleGameDataRecovery_S2C& state) {
  // Sides first, since SetTurn colours by them. The turn follows from parity and isSelfFirst_: if
  // the user began and 3 turns are over, the opponent is next; after 4 it is the user again.
  battleGameTop->SetSides(state.opponent_user().battle_index());
  battleGameTop->ShowCounts(state.current_game_round(), state.current_game_count(),
                            state.all_game_count());
  // One entry for each turn that is over.
  SetTurn(isSelfFirst_ == (state.actions_size() % 2 == 0));
}

void BattleGamePageBase::SendOperationAction(const std::string& actionCode, bool roundIsFinish,
                                             bool isGameCountOver, bool isWinner) {
  wire::BattleAction_C2S request;
  request.set_action(actionCode);
  request.set_current_game_round_is_finish(roundIsFinish);
  request.set_current_game_count(currentGameCount);
  request.set_all_game_count(allGameCount);
  request.set_is_game_count_over(isGameCountOver);
  request.set_is_winner(isWinner);
  MessageProcessor::Send(request);
}

void BattleGamePageBase::Leave() {
  if (!gameRunning) return MainPage::OpenMainPage(HomePlace::Discover);
  TipManager::OpenTip(TipType::ChooseTip, "150500090", 0, Bind(this, &BattleGamePageBase::GiveUp));
  TipManager::NameSure("game.menu.leave");
}

void BattleGamePageBase::GiveUp() {
  // The question may be answered after the battle has ended, and a second yes must not send
  // another surrender.
  if (!gameRunning || isGivingUp_) return;
  isGivingUp_ = true;
  MessageProcessor::Send(wire::BattleGameGaveUp_C2S());
  (void)Start(LeaveInAnyCase());
}

// The server's word takes the user back, but nobody is kept here by a broken line.
Routine BattleGamePageBase::LeaveInAnyCase() {
  co_await RealSeconds(5);
  // Cleared first, or Leave would ask again instead of leaving.
  gameRunning = false;
  Leave();
}
