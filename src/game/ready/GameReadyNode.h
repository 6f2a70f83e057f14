#pragma once
#include <array>
#include <memory>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "game/GameReadyDataModel.h"
#include "net/protocol/games.pb.h"
#include "net/protocol/training.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"

struct Ability;
class AchromatopsiaTip;
class GameReadyInfoPnl;
class LevelSelectPanl;
class SpecialRead;
class WaitingButton;

enum class GameReadyType { Single = 0, Train = 1, MatchActive = 2, Meditation = 3, Endless = 4 };

// The page before every play: what the game is, how the user stands in it, and the way in. What it
// knows itself is there at once; the rest comes with the server's answer. Other rooms open it by
// its name.
class GameReadyNode : public Node {
  COMPONENT(GameReadyNode, Node)
 public:
  static constexpr auto& gameReadyDataModel = GameReadyDataModel::latest;

  Ref<ScrollView> list;
  Ref<SceneObject> hero;
  Ref<Image> sky, backgroundImg, gameDisplay;
  Ref<Text> gameNameTxt, simpleIntroduceText, describe, trainingAbilityTxt, throyIntroduce;
  Ref<SceneObject> trainOptionGroup, trainOptionPfb;
  // The best round of a test game.
  Ref<SceneObject> achievement;
  Ref<Text> achievementText;
  Ref<SceneObject> PanelParent;
  Ref<WaitingButton> btnPlayGame;
  Ref<Text> playBtnText;
  Ref<SceneObject> btnGameGuide, btnJion;
  // An empty place, as high as the links beside it, for the comments; see
  // `GameEvents::readyPageFilled`.
  Ref<SceneObject> readyNodeComment;
  Ref<SpecialRead> specialRead;
  Ref<AchromatopsiaTip> achromatopsiaTips;
  Ref<LevelSelectPanl> levelSelectPanl;

  static void OpenGameReadyNode(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                                wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN,
                                const wire::GameInfo* gameInfo = nullptr, bool isCloseLast = false);
  // The colours of its game.
  static const Ability& GameAbility();

  void Init() override;
  // Called by the root node, too, when a play is left.
  void RequestData() override;
  void Close(bool isActiveClose = true) override;
  bool KeepsRestReminder() const override { return true; }

  void SendGetGameDetail(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                         wire::TrainSchemeEnum trainId);
  void OnPlayGame();
  void OnPlayGameTeaching();
  // Starts the game at this level; the button waits for it, and so does the page's own.
  void StartGame(int gameLevel, WaitingButton& button);
  // A play is on its way, or will be as soon as the server has told of the game.
  bool IsStartGame() const { return (isPlayWanted_ && !asking_.IsOver()) || !starting_.IsOver(); }
  // After the level has changed.
  void RefreshPlayText();

 private:
  void ShowGame();
  void ShowTip();
  void ShowKnown();
  void SetTrainingAbility();
  void AddOption(const SpriteRef& picture, const std::string& name);
  void SetUnLockCondition(const std::string& extraCondition);
  GameReadyInfoPnl* ShowPanel();
  SceneObject* LoadPanelTemplate(const std::string& panelName);
  void RequestTestGameDetail();
  void ReafreshGameDetail(const wire::RequestGameDetail_S2C& reply);
  void SetAchievementText(const wire::RequestTestGameDetail_S2C& reply);
  void Filled();
  void NotFilled(const wire::CommonResult_S2C* refusal);
  Routine AskAgain();
  void OpenTeaching(bool isOverPlayGame);

  std::array<Ref<GameReadyInfoPnl>, 5> panels_;
  Pending asking_, starting_;
  Routine askingAgain_;
  // The server has told how the user stands in this game.
  bool isFilled_ = false;
  // Play was tapped before that.
  bool isPlayWanted_ = false;
  // The framework's own call, after the enter animation, has nothing left to ask.
  bool isAskedEarly_ = false;
};
