#pragma once
#include "net/protocol/evaluation.pb.h"
#include "ui/Page.h"

class BattleGameTop;

// The page of a battle: keeps the turn and sends the user's moves. The server is the referee, and
// says who begins, whose turn it is and who has won. A game derives from it and has the board.
class BattleGamePageBase : public Page {
  COMPONENT(BattleGamePageBase, Page)
 public:
  // 0 until the first game of the match is over.
  int currentGameCount = 0, allGameCount = 0;
  bool isSelfRound = false;
  // The user may make a move: one for each turn.
  bool canOperation = false;
  bool gameRunning = false;
  Ref<BattleGameTop> battleGameTop;

  void Init() override;
  void Open() override;

  virtual void GameInit();
  virtual void GameStart(const wire::BattleGameStart_S2C& start);
  // A move of either player.
  virtual void GetUserOperationAction(const wire::BattleAction_S2C& action) = 0;
  virtual void RoundChange(const wire::BattleRoundChange_S2C& turn);
  virtual void GameCountOver(const wire::BattleGameCountOver_S2C& over);
  virtual void GaveUp(const wire::BattleGameGaveUp_S2C& gaveUp);
  virtual void GameOver(const wire::BattleGameOver_S2C& over);
  // The connection was lost for a while: this is how the game stands.
  virtual void Recover(const wire::BattleGameDataRecovery_S2C& state);

  void SendOperationAction(const std::string& actionCode, bool roundIsFinish, bool isGameCountOver,
                           bool isWinner);
  // Back to where battles begin; while one runs, the user is asked and the server told.
  void Leave();

 protected:
  static bool IsSelf(const std::string& userId);
  void SetTurn(bool isSelf);

 private:
  void BindMsgListener();
  void GiveUp();
  Routine LeaveInAnyCase();

  bool isSelfFirst_ = false, isGivingUp_ = false;
};
