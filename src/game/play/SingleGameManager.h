#pragma once
#include <string>

#include "engine/Engine.h"
#include "foundation/BundleManager.h"
#include "game/GameConfig.h"
#include "net/protocol/common.pb.h"
#include "ui/Pending.h"

class SingleGameBase;
struct Ability;
class SingleGameRootNode;

namespace wire {
class RequestStartGame_S2C;
}

// Starts games, and knows what the common tables say of them. A game without a number means the one
// that is running.
//
//   SingleGameManager::Instance().RequestStartGame(wire::CHALLENGE, wire::GAME_TYPE_NORMAL, 9, 3);
//   nameTxt->SetText(SingleGameManager::GetGameName(9));
class SingleGameManager : public Component {
  COMPONENT(SingleGameManager, Component)
 public:
  MANAGER(SingleGameManager)

  Ref<SingleGameRootNode> singleGameRootNode;
  Ref<SingleGameBase> currentGame;
  BundleRef gameDisPlay, gameCommon;
  // The meditation that was chosen on the ready page.
  int GameDateId = 0;

  // Fills in what the rooms above need to know of the running game.
  static void Connect();
  // With the other managers, at the start of the app.
  void Init();
  // A play is left.
  void Clear();

  // ---- Plays
  // Asks the server; the button waits for what this returns. When nothing starts, the user is told
  // why, and a play that runs goes on.
  //
  //   btnPlay->WaitFor(SingleGameManager::Instance().RequestStartGame(…));
  Pending RequestStartGame(wire::GameMode gameMode, wire::GameType gameType, int gameId,
                           int gameLevel);
  // The user has left, or wants another game: the play that was asked for goes nowhere.
  void WithdrawPlay();
  // It may begin at any moment.
  bool IsPlayAwaited() const { return !starting_.IsOver(); }
  // Without the server.
  void RequestTestGameStart(int gameId);
  void RequestEvalGameStart(int gameId, int gameLevel);
  // With settings that are ready; false when it can't be played.
  bool StartGame(std::unique_ptr<GameConfig> config);
  void GameExit(bool isSendGameExit);
  Pending GameReset();
  void TimeUpGameOver();
  // A game has been started and is not over yet.
  bool IsPlaying() const;
  void DestroyAllGameSettleNode();

  // ---- Tables
  JsonData GetGameJsonData(const std::string& jsonName);
  static JsonData GetGameJsonDataByGameId(const std::string& jsonName, int gameId);

  static const JsonData& GameRow(int gameId = 0);
  // All games of the table, by their numbers.
  static std::vector<int> GetGameIds();
  static std::string GetGameName(int gameId = 0);
  static std::string GetGameIntroduce(int gameId = 0);
  static SpriteRef GetGameIcon(int gameId = 0);
  // A game's picture lies on the colours of its board, wherever it is shown; a game that this app
  // doesn't know has none.
  static void ShowPicture(Image& tile, Image& picture, int gameId);
  // Of the running game; in a challenge with its level.
  static std::string GetGameBattleTittle();
  static std::string GetGameAbilityId(int gameId = 0);
  // Its colours and its name.
  static const Ability& GetAbility(int gameId = 0);
  static std::string GetGameAbilityIDByGameId(int gameId = 0) { return GetGameAbilityId(gameId); }
  static std::string GetGameAbilityByGameId(int gameId = 0);
  static std::string GetGameAbilityByGameType(const std::string& brainType);
  static std::string GetGameAbilityIntroduceByGameType(const std::string& brainType);
  // The abilities that it trains, as text ids joined by commas.
  static std::string GetGameTrainOption(int gameId = 0);
  static std::string GetGameTrainOptionImg(const std::string& abilityLanguageId);
  static std::string GetGameTheoryIntroduce(int gameId = 0);
  static std::string GetGradeByGradeId(int gradeId);
  static bool GetGameIsShowBanner(int gameId = 0);
  static bool GetGameIsSpeedReadType(int gameId = 0);
  static bool GetGameIsMeditationType(int gameId = 0);
  // True once for each game that has such a note, and always with `isShowBaner`.
  static bool GetGameShowSpecialRead(int gameId, bool isShowBaner);
  // A pause that is nothing but its tutorial.
  static bool IsOnlyTutorial(int gameId);
  // In speed reading, where most games go on as long as one reads.
  static bool HasReadingLevels(int gameId);
  // The board is to be seen during the countdown.
  static bool IsFirstPlayEnter(int gameId = 0);
  // This piece of music would come over the mobile network.
  static bool GetNeedCacheHint(const std::string& fileName);

  void OnWake() override;
  void OnDestroy() override;

 private:
  void StartLoadGame(const wire::RequestStartGame_S2C& reply);
  // False when the user has left, or has chosen another play since.
  bool EndWaiting(const std::string& play);
  std::string awaitedPlay_;  // the request for it
  Pending starting_;
  BundleRef awaitedPictures_;
};
