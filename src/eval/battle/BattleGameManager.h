#pragma once
#include <memory>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/evaluation.pb.h"

namespace wire {
class Msg_S2C;
}

// Which battle the user is on the way to.
struct BattleGameModel {
  int gameId = 0;
  wire::GameMode gameMode = wire::BATTLE_MATCHING;
};

// Remembers the opponent between the search and the battle, and opens the battle's page when the
// server says so. A battle that was running when the app was closed goes on after the start.
class BattleGameManager : public Component {
  COMPONENT(BattleGameManager, Component)
 public:
  MANAGER(BattleGameManager)

  BattleGameModel battleGameModel;
  wire::BattleUserInfo opponentUserInfo;
  // In this run: what comes without being awaited then belongs to a search that was cancelled.
  bool hasSearched = false;

  // Nothing else may take the screen now.
  static bool IsPlaying();
  void SetOpponent(const wire::BattleUserInfo& opponent) { opponentUserInfo = opponent; }
  void OnWake() override;

 private:
  void LoadBattleGame(const wire::Msg_S2C& msg);
  void OpenGame();
  // What nobody has heard yet, since the page isn't there.
  void Hold(const wire::Msg_S2C& msg);
  Routine GoOnWithGame();

  Routine goingOn_;
  std::vector<std::shared_ptr<const wire::Msg_S2C>> held_;
};
