#pragma once
#include <string>

#include "net/protocol/evaluation.pb.h"
#include "ui/PopUp.h"

class BattleGamePageBase;
class BattleGamePlayer;
class CommonAnimationNew;
class Timer;

// The upper part of a battle's page: both players, the turn with its clock, and how it has ended.
// The back key does what the menu button does.
class BattleGameTop : public PopUp {
  COMPONENT(BattleGameTop, PopUp)
 public:
  Optional<BattleGamePageBase> battleGamePage;
  Ref<BattleGamePlayer> battleGamePlayer1, battleGamePlayer2;
  Ref<Timer> countDownTimer;
  // What is left of the turn.
  Ref<Image> timeRing;
  Ref<Text> currentRoundTxt, currentGameCountTxt, gameResultTxt;
  Ref<SceneObject> gameStartPnl, btnMenu, btnLeave;
  // What begins, and in the user's colour what they have to join.
  Ref<Text> startTxt, startGoalTxt;
  Ref<Image> startSide;
  // One of them says whose turn it is.
  Ref<Text> roundStartTip;
  Ref<Text> waitTip;
  Ref<CommonAnimationNew> startTip;

  void InitAllData(BattleGamePageBase* page);
  // Null when it is neither.
  BattleGamePlayer* GetPlayer(const std::string& userId);
  void InitGameDataAndStart(const wire::BattleGameStart_S2C& start);
  void RefreshGameRound(const wire::BattleRoundChange_S2C& turn);
  void RefreshGameCount(const wire::BattleGameCountOver_S2C& over);
  void ShowTurn(bool isSelf);
  void ShowCounts(int round, int game, int allGames);
  void SetSides(int opponentIndex);
  void GameOver(const std::string& textId, bool isWon);

  void OnStart() override;
  void OnFrame() override;
  void Close() override;

 private:
  void ShowStart(const std::string& what);
  Routine StartCountDown(int countDownTime);
  // In the winner's colour, and large only for the user's own success.
  void ShowResult(const std::string& text, bool isWon);

  int games_ = 0;
  int seconds_ = 0;  // that are left of the turn
  bool isOffline_ = false;
  // Of the game that is over; the next turn begins the next one.
  wire::BattleGameCountOver_S2C over_;
  Routine start_;
};
