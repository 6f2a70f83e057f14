#pragma once
#include <memory>
#include <vector>

#include "net/protocol/games.pb.h"
#include "net/protocol/training.pb.h"
#include "ui/Node.h"

// How the user stands in the game of the ready page. It outlives the page: plays are started with
// what it says.
struct GameReadyDataModel : Object {
  OBJECT(GameReadyDataModel, Object)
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

// The page before every play: what the game is, how the user stands in it, and the way in. Other
// rooms open it by its name.
class GameReadyNode : public Node {
  COMPONENT(GameReadyNode, Node)
 public:
  // Null before the first page.
  static std::unique_ptr<GameReadyDataModel> gameReadyDataModel;

  static void OpenGameReadyNode(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                                wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN,
                                const wire::GameInfo* gameInfo = nullptr, bool isCloseLast = false);
  // Called by the root node, too, when a play is left.
  void RequestData() override;
};
