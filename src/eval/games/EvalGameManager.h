#pragma once
#include <map>
#include <memory>
#include <optional>

#include "engine/Engine.h"
#include "foundation/JsonData.h"
#include "game/GameEvents.h"

class GameConfig;

// The minute before the deep evaluation: plays of four games with tables of their own, which count
// nowhere. It starts them and knows how they went.
//
//   EvalGameManager::Instance().OpenGame(9, 1);
class EvalGameManager : public Component {
  COMPONENT(EvalGameManager, Component)
 public:
  MANAGER(EvalGameManager)

  struct Score {
    int score = 0, target = 0;
  };
  // Of the last play of each game, by the signed-in user.
  std::map<int, Score> scores;
  Event<> changed;

  static void Connect();
  // Whoever hasn't seen the game's tutorial gets that first.
  void OpenGame(int gameId, int level);
  // At once; false when it can't be played.
  static bool GameStart(int gameId, int level);
  // The tables name the points differently from game to game; the play gets one form of them.
  static std::unique_ptr<GameConfig> SetGameConfig(int gameId, int level, const JsonData& levels,
                                                   const JsonData& rounds);

 private:
  Routine Play(int gameId, int level);
  void GameOver(const GameEvents::Evaluated& result);

  Routine playing_;
  std::optional<bool> hasGuide_;  // whether the tutorial was seen, once the server has told
  bool isOver_ = false;
};

// The doors to the four games, by their names.
struct EvalGame3Node {
  RECORD(EvalGame3Node)
  static void OpenGame(int level) { EvalGameManager::Instance().OpenGame(3, level); }
};
struct EvalGame5Node {
  RECORD(EvalGame5Node)
  static void OpenGame(int level) { EvalGameManager::Instance().OpenGame(5, level); }
};
struct EvalGame6Node {
  RECORD(EvalGame6Node)
  static void OpenGame(int level) { EvalGameManager::Instance().OpenGame(6, level); }
};
struct EvalGame9Node {
  RECORD(EvalGame9Node)
  static void OpenGame(int level) { EvalGameManager::Instance().OpenGame(9, level); }
};
