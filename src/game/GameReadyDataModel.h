#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/training.pb.h"

// How the user stands in the game of the ready page. It outlives the page: plays are started with
// what it says.
struct GameReadyDataModel : Object {
  OBJECT(GameReadyDataModel, Object)
  // Null before the first page.
  static std::unique_ptr<GameReadyDataModel> latest;

  int gameId = 0, gameLevel = 1;
  wire::GameMode gameMode = wire::CHALLENGE;
  wire::GameType gameType = wire::GAME_TYPE_NORMAL;
  wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN;  // set on opening only
  bool unLimitUnlock = false, isLike = false, newGame = false, hasPlay = false, hasGuide = false;
  int historyMaxScore = 0, historyMaxLevel = 0, historyMaxLevelGradeId = 0,
      unLimitUnlockCondition = 0, commentNum = 0, lastLevelInBrainActive = 0,
      lastMaxScoreInBrainActive = 0;
  std::vector<wire::GameHardLevel> hardLevels;
  std::string lastTimeUnLimitDifficult;

  void Refresh(const wire::RequestGameDetail_S2C& gameDetail);
};
