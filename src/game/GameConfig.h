#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "foundation/JsonData.h"
#include "game/GameMode.h"
#include "game/GameRoundConfig.h"
#include "net/protocol/common.pb.h"

enum class GameStructType { Unknow = 0, MultiRoundGame = 1, TimingGame = 2 };

// One level of a game, after the formulas of its mode.
struct GameCommonConfig {
  RECORD(GameCommonConfig)
  int gameId = 0;
  GameStructType gameStructType = GameStructType::Unknow;
  wire::GameMode gameMode = wire::CHALLENGE;
  wire::GameType gameType = wire::GAME_TYPE_NORMAL;
  int gameLevel = 0;
  int gameTime = 0, unlimitGameTime = -1;  // seconds; of an endless play as a whole, -1: no limit
  int maxScore = -1;                       // what a right item is worth at first, where that decays
  int levelUpScore = 0;                    // passes the level
  int surplusTimeScore = 0, surplusWrongScore = 0;
  std::vector<int> allRoundByLevel;
  int allRoundNum = 0;
  int maxWrongCount = -1;  // below 0: no limit
  std::map<int, wire::GameHelpModel> gameHelpModel;
};

// The combo steps of a game; the lists have one entry a step.
struct GameComboConfig {
  RECORD(GameComboConfig)
  std::vector<int> comboCount;
  std::vector<float> comboClearTime, scoreRatio;
};

// A row of "TrainingGameLevelConfig".
struct TrainingGameLevelConfig {
  RECORD(TrainingGameLevelConfig)
  int TrainingId = 0, MaxIntervalLevel = 0, ItemInterval = 0, MinLevel = 0, MaxLevel = 0,
      DowngradeCount = 0, DowngradeLevel = 0, UpgradeCount = 0, UpgradeLevel = 0,
      MaxUpgradeCount = 0, RoundCount = 0, MinGameTime = 0, DefaultMaxLevel = 0;
  JsonData configJson;

  TrainingGameLevelConfig() = default;
  TrainingGameLevelConfig(const JsonData& table, int trainId);
  bool IsContrainTrainId(const std::string& trainId) const;
};

// `RoundMode`: a failed level takes back its points.
enum class UnlimitGameMode { RoundMode = 1, Immediate = 2, TimeCount = 3 };

// A row of "UnLimitMathConfig": the endless play of one game.
struct GameUnlimitConfig {
  RECORD(GameUnlimitConfig)
  int GameId = 0;
  UnlimitGameMode GameMode = UnlimitGameMode::RoundMode;
  std::vector<int> GamePassIds;
  int ErrorTimes = -1, Time = 0;
  int ComboErrorBack = -1;  // so many mistakes in a row end a level; below 0: off

  GameUnlimitConfig() = default;
  GameUnlimitConfig(const JsonData& table, int gameId);
};

// The settings of one play: a game at a level in a mode, read from the game's tables. When those
// are faulty the user is told, and `IsWhole` says no.
class GameConfig : public engine::Object {
  OBJECT(GameConfig, engine::Object)
  GameCommonConfig commonConfig;
  GameRoundConfig roundConfig;
  std::optional<GameComboConfig> gameComboConfig;
  std::optional<TrainingGameLevelConfig> trainLevelConfig;
  std::optional<GameUnlimitConfig> unlimitConfig;
  std::map<GameConfigType, JsonData> allTypeGameConfigs, allTypeRoundConfigs;
  JsonData comboConfigJson;

  // Empty, for whoever fills it by hand.
  GameConfig() = default;
  GameConfig(int gameId, int gameLevel, wire::GameMode gameMode, wire::GameType gameType,
             wire::TrainSchemeEnum trainId = wire::TRAIN_SCHEME_ENUM_UNKNOWN);
  // One round of the whole table, for tutorials.
  static std::unique_ptr<GameConfig> ForPractice(int gameId, int roundId);
  // Of a game without levels and rounds.
  static std::unique_ptr<GameConfig> ForRest(int gameId);
  // With tables of its own and a row of the modes that only this play has.
  static std::unique_ptr<GameConfig> FromTables(int gameId, int gameLevel, const GameModeRow& mode,
                                                const JsonData& levels, const JsonData& rounds);

  // Where the game's files lie among the bundles.
  static std::string FolderOf(int gameId);

  bool IsWhole() const { return isWhole_; }
  const GameModeRow& Mode() const { return mode_ ? *mode_ : ModeRow(commonConfig.gameMode); }
  // In some endless plays a lost round loses what it brought.
  bool TakesPointsBack() const {
    return Mode().IsEndless() && unlimitConfig &&
           unlimitConfig->GameMode == UnlimitGameMode::RoundMode;
  }

  void RefreshAllJsonData(int gameId);
  // The row of that round among those of the mode; none when there is none.
  const JsonData& RoundJson(int roundId) const;
  int RoundCount() const;
  static GameCommonConfig DecodeCommonConfig(const JsonData& row);
  static std::optional<GameComboConfig> DecodeGameComboConfig(const JsonData& rows);
  static GameStructType GetGameStructTypeByGameId(const std::string& gameId);

  // Reads a table of a game, or a common one for game 0. A test may put its own here.
  static std::function<JsonData(const std::string& table, int gameId)> tables;
  // The table of a running game can't be used: the user is told, and leaves the game.
  static void TellFault(const std::string& what);

 private:
  void Build(wire::TrainSchemeEnum trainId);
  void DecodeLevel();
  void DecodeFirstRound();
  void ApplyTraining(wire::TrainSchemeEnum trainId);
  void ApplyEndless();
  bool isWhole_ = true;
  const GameModeRow* mode_ = nullptr;
};
