#pragma once
#include "engine/Engine.h"
#include "net/protocol/evaluation.pb.h"

// Which battle the user is on the way to.
struct BattleGameModel {
  int gameId = 0;
  wire::GameMode gameMode = wire::BATTLE_MATCHING;
};

// Remembers the opponent between the search and the battle, and opens the battle's page when the
// server says so.
class BattleGameManager : public Component {
  COMPONENT(BattleGameManager, Component)
 public:
  MANAGER(BattleGameManager)

  BattleGameModel battleGameModel;
  wire::BattleUserInfo opponentUserInfo;

  // Nothing else may take the screen now.
  static bool IsPlaying();
  void SetOpponent(const wire::BattleUserInfo& opponent) { opponentUserInfo = opponent; }
  void OnWake() override;

 private:
  void LoadBattleGame();
};
