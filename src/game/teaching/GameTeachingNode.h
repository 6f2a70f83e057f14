#pragma once
#include <string>

#include "net/protocol/common.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"

enum class GameTeachingTypeEnum { Normal = 0, Eval = 1 };

// The panel around a game's tutorial: the component `Game{N}Teaching`, or a template of that name.
// In the end it reports the tutorial and, when asked to, starts the play.
class GameTeachingNode : public Node {
  COMPONENT(GameTeachingNode, Node)
 public:
  static Ref<GameTeachingNode> gameTeachingNode;  // the open one
  GameTeachingTypeEnum gameTeachingType = GameTeachingTypeEnum::Normal;
  Ref<SceneObject> GameTeachNode;  // the tutorial lies in here
  std::string teachName;
  bool isOverPlayGame = false;
  int gameId = 0;
  wire::GameMode gameMode = wire::CHALLENGE;
  wire::GameType gameType = wire::GAME_TYPE_NORMAL;
  wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN;

  // A game without a tutorial counts as taught.
  static void OpenGameTeaching(int gameId, wire::GameMode gameMode, wire::GameType gameType,
                               bool isOverPlayGame,
                               GameTeachingTypeEnum teachingType = GameTeachingTypeEnum::Normal,
                               wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN);
  // The end of the open tutorial, also by its skip button. When the play starts, loading it closes
  // the panel; when it doesn't, the panel stays, for another try.
  static void CloseGameTeaching(bool isFinishTraching);
  void LoadGameTeaching(int gameId);
  void LoadGameTeaching(const std::string& gameId, bool isAgain);
  // The play that was asked for: its button waits for it.
  const Pending& Starting() const { return starting_; }

  void Init() override;
  void Open() override;
  void Close(bool isActiveClose = true) override;
  bool KeepsRestReminder() const override { return true; }

 private:
  Routine HideStatusBar();
  Pending starting_;
  bool isReported_ = false;
};
