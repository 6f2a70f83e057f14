/*
 * Turns a game's level, round and combo tables into the settings of one play. The constructor runs
 * `Build`, which loads and groups the tables, decodes the level, then either applies the endless
 * ladder or decodes the first round and, in training, recalculates the level from it. The steps
 * hand their results on through `commonConfig` and `roundConfig`, so their order matters. Faults
 * travel as exceptions up to the constructor or factory, which clears `isWhole_` and tells the
 * user; a caller gets an object even from faulty tables and has to ask `IsWhole`.
 */
#include "game/GameConfig.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "foundation/BundleManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "game/GameEvents.h"
#include "ui/TipManager.h"

EXPOSE_RECORD(GameCommonConfig, gameId, gameStructType, gameMode, gameType, gameLevel, gameTime,
              unlimitGameTime, maxScore, levelUpScore, surplusTimeScore, surplusWrongScore,
              allRoundByLevel, allRoundNum, maxWrongCount)
EXPOSE_RECORD(GameComboConfig, comboCount, comboClearTime, scoreRatio)
EXPOSE_RECORD(TrainingGameLevelConfig, TrainingId, MaxIntervalLevel, ItemInterval, MinLevel,
              MaxLevel, DowngradeCount, DowngradeLevel, UpgradeCount, UpgradeLevel, MaxUpgradeCount,
              RoundCount, MinGameTime, DefaultMaxLevel, IsContrainTrainId)
EXPOSE_RECORD(GameUnlimitConfig, GameId, GameMode, GamePassIds, ErrorTimes, Time, ComboErrorBack)
EXPOSE(GameConfig, commonConfig, RefreshAllJsonData, GetGameStructTypeByGameId)

std::function<JsonData(const std::string&, int)> GameConfig::tables = [](const std::string& table,
                                                                         int gameId) {
  return BundleManager::Instance().GetCommonJsonData(table,
                                                     gameId ? FolderOf(gameId) : "CommonResources");
};

namespace {

std::string TableName(int gameId, const char* kind) {
  return "Game" + std::to_string(gameId) + kind;
}

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

// A row can be in several groups: "1,3" puts it under `Challenge` and `BrainActive`. Without a
// cell in "SceneType" it is found under `All` only.
std::map<GameConfigType, JsonData> GroupRows(const JsonData& table) {
  std::map<GameConfigType, JsonData> groups;
  for (const JsonData& row : table) {
    std::vector<GameConfigType> types;
    Columns(row).Maybe("SceneType", types);
    for (const GameConfigType type : types) {
      // `All` gets the whole table below, so "0,1" needs adding to `Challenge` only.
      if (type == GameConfigType::All) continue;
      JsonData& group = groups[type];
      if (!group) group = JsonData::NewArray();
      group.Add(row);
    }
  }
  groups[GameConfigType::All] = table;
  return groups;
}

// Refers into `groups`, so the result holds only until that map is filled anew. A type that no row
// names gives `kNone`.
const JsonData& Group(const std::map<GameConfigType, JsonData>& groups, GameConfigType type) {
  const auto found = groups.find(type);
  return found == groups.end() ? JsonData::kNone : found->second;
}

}  // namespace

// ---- The tables of training and endless plays

TrainingGameLevelConfig::TrainingGameLevelConfig(const JsonData& table, int trainId)
    : configJson(table) {
  HOTFIX_CONSTRUCTOR(table, trainId);
  const JsonData& row = table.FindRow("TrainingId", std::to_string(trainId));
  // Without a row the numbers stay 0 and nothing is thrown here; a multi-round game then fails in
  // `ApplyTraining`, as its `RoundCount` is below 1.
  if (!row) return;
  Columns columns(row);
  // Stricter than `Columns`, which lets an empty number cell pass: here that throws as well.
  const auto read = [&](const char* column, int& value) {
    if (!columns.Cell(column)) Fail(std::string("TrainingGameLevelConfig has no ") + column);
    columns(column, value);
  };
  read("TrainingId", TrainingId);
  read("MaxIntervalLevel", MaxIntervalLevel);
  read("ItemInterval", ItemInterval);
  read("MinLevel", MinLevel);
  read("MaxLevel", MaxLevel);
  read("DowngradeCount", DowngradeCount);
  read("DowngradeLevel", DowngradeLevel);
  read("UpgradeCount", UpgradeCount);
  read("UpgradeLevel", UpgradeLevel);
  read("MaxUpgradeCount", MaxUpgradeCount);
  read("RoundCount", RoundCount);
  read("MinGameTime", MinGameTime);
  read("DefaultMaxLevel", DefaultMaxLevel);
}

bool TrainingGameLevelConfig::IsContrainTrainId(const std::string& trainId) const {
  // Searches the whole table kept by the constructor, not just the row read from it.
  return !configJson.FindRow("TrainingId", trainId).IsNone();
}

GameUnlimitConfig::GameUnlimitConfig(const JsonData& table, int gameId) {
  HOTFIX_CONSTRUCTOR(table, gameId);
  const JsonData& row = table.FindRow(0, std::to_string(gameId));
  // The ladder then stays empty, and `ApplyEndless` fails on that.
  if (!row) return;
  GameId = gameId;
  // An empty "SelectionPassIds" throws, being a list; the other columns keep their defaults when
  // empty, such as -1 for `ErrorTimes`.
  Columns(row)("Mode", GameMode)("SelectionPassIds", GamePassIds)("Error", ErrorTimes)(
      "Time", Time)("ComboBack", ComboErrorBack);
}

// ---- One play

GameConfig::GameConfig(int gameId, int gameLevel, wire::GameMode gameMode, wire::GameType gameType,
                       wire::TrainSchemeEnum trainId) {
  HOTFIX_CONSTRUCTOR(gameId, gameLevel, gameMode, gameType, trainId);
  // Stored before `Build`, since `Mode()` goes by `gameMode` and `DecodeLevel` looks for
  // `gameLevel`.
  commonConfig.gameId = gameId;
  commonConfig.gameLevel = gameLevel;
  commonConfig.gameMode = gameMode;
  commonConfig.gameType = gameType;
  try {
    Build(trainId);
  } catch (const std::exception& fault) {
    isWhole_ = false;
    TellFault(fault.what());
  }
}

// Needs no level row: the list is just `roundId`, and `NONE` looks among all rows, whatever their
// scene type. Time and scores of the level keep their defaults, and no combo steps are decoded.
std::unique_ptr<GameConfig> GameConfig::ForPractice(int gameId, int roundId) {
  auto config = std::make_unique<GameConfig>();
  config->commonConfig.gameId = gameId;
  config->commonConfig.gameMode = wire::NONE;
  config->commonConfig.allRoundNum = 1;
  config->commonConfig.allRoundByLevel = {roundId};
  try {
    config->RefreshAllJsonData(gameId);
    config->DecodeFirstRound();
  } catch (const std::exception& fault) {
    config->isWhole_ = false;
    TellFault(fault.what());
  }
  return config;
}

// Reads no table, so the round list is empty and `roundConfig.row` is null.
std::unique_ptr<GameConfig> GameConfig::ForRest(int gameId) {
  auto config = std::make_unique<GameConfig>();
  config->commonConfig.gameId = gameId;
  config->commonConfig.gameMode = wire::CHALLENGE;
  config->commonConfig.gameType = wire::GAME_TYPE_RELAX_GAME;
  return config;
}

std::unique_ptr<GameConfig> GameConfig::FromTables(int gameId, int gameLevel,
                                                   const GameModeRow& mode, const JsonData& levels,
                                                   const JsonData& rounds) {
  auto config = std::make_unique<GameConfig>();
  // Only the pointer is kept, so the row must outlive the config. From here on `Mode()` returns it
  // and no longer goes by `gameMode`.
  config->mode_ = &mode;
  config->commonConfig.gameId = gameId;
  config->commonConfig.gameLevel = gameLevel;
  config->commonConfig.gameMode = mode.mode;
  // Filed under the group in which `DecodeLevel` and `RoundJson` will look; "SceneType" plays no
  // part here.
  config->allTypeGameConfigs[mode.rows] = levels;
  config->allTypeRoundConfigs[mode.rows] = rounds;
  try {
    // The level comes first, as it brings the list whose first round is decoded next. The formulas
    // of training and endless plays aren't applied.
    config->DecodeLevel();
    config->DecodeFirstRound();
  } catch (const std::exception& fault) {
    config->isWhole_ = false;
    TellFault(fault.what());
  }
  return config;
}

std::string GameConfig::FolderOf(int gameId) {
  return "Game/SingleGame/SingleGame" + std::to_string(gameId);
}

// The details go to the log only. `faultRead` is fired by the callback given to the tip, not
// directly from here.
void GameConfig::TellFault(const std::string& what) {
  Log::Error("游戏配置表读取异常：" + what);
  TipManager::OpenTip(TipType::AlertTip, "100100160", 0,
                      Bind(&Stage::Lasting(), [] { GameEvents::faultRead(); }));
}

void GameConfig::Build(wire::TrainSchemeEnum trainId) {
  RefreshAllJsonData(commonConfig.gameId);
  DecodeLevel();
  if (Mode().IsEndless()) {
    // Decodes the first round itself, because it has to replace the level's list by the ladder
    // before.
    ApplyEndless();
  } else {
    DecodeFirstRound();
    // Has to follow the first round, whose target count and scores go into the formula.
    if (Mode().advance == GameModeRow::Advance::UpAndDown) ApplyTraining(trainId);
  }
  gameComboConfig = DecodeGameComboConfig(comboConfigJson);
}

void GameConfig::DecodeLevel() {
  // Decoding yields a fresh object that overwrites all of `commonConfig`, so what was asked for is
  // set aside and put back afterwards.
  const GameCommonConfig asked = commonConfig;
  const JsonData& level =
      Group(allTypeGameConfigs, Mode().rows).FindRow("Level", std::to_string(asked.gameLevel));
  const std::string table = TableName(asked.gameId, "Config");
  if (!level) Fail(table + " has no level " + std::to_string(asked.gameLevel));
  try {
    commonConfig = DecodeCommonConfig(level);
  } catch (const std::exception& fault) {
    // Adds the place to the message: "Game7Config, level 3: column GameTime is missing".
    Fail(table + ", level " + std::to_string(asked.gameLevel) + ": " + fault.what());
  }
  commonConfig.gameId = asked.gameId;
  commonConfig.gameLevel = asked.gameLevel;
  commonConfig.gameMode = asked.gameMode;
  commonConfig.gameType = asked.gameType;
}

// Replaces the groups as a whole, so a reference got from `RoundJson` before must not be used
// afterwards.
void GameConfig::RefreshAllJsonData(int gameId) {
  HOTFIX(gameId);
  allTypeGameConfigs = GroupRows(tables(TableName(gameId, "Config"), gameId));
  allTypeRoundConfigs = GroupRows(tables(TableName(gameId, "PassConfig"), gameId));
  comboConfigJson = tables(TableName(gameId, "ComboConfig"), gameId);
}

// An id that the table has only under another scene type isn't found.
const JsonData& GameConfig::RoundJson(int roundId) const {
  return Group(allTypeRoundConfigs, Mode().rows).FindRow(0, std::to_string(roundId));
}

// Counts the mode's rows in the round table; the rounds of this play are `allRoundNum`.
int GameConfig::RoundCount() const {
  return static_cast<int>(Group(allTypeRoundConfigs, Mode().rows).Size());
}

GameCommonConfig GameConfig::DecodeCommonConfig(const JsonData& row) {
  GameCommonConfig config;
  Columns columns(row);
  // These columns must exist, but an empty cell keeps the default: an empty "ErrorTimes" means -1,
  // no limit.
  columns("LevelUpScore", config.levelUpScore)("ErrorTimes", config.maxWrongCount);
  columns("GameTime", config.gameTime)("SurplusErrorToScore", config.surplusWrongScore);
  columns("SurplusTimeAddScore", config.surplusTimeScore)("TimerStartScore", config.maxScore);
  // May be missing, since an endless play can take its rounds from the ladder; other plays fail in
  // `DecodeFirstRound`. "4,7,9" makes `allRoundNum` 3.
  columns.Maybe("PassRound", config.allRoundByLevel);
  config.allRoundNum = static_cast<int>(config.allRoundByLevel.size());
  return config;
}

std::optional<GameComboConfig> GameConfig::DecodeGameComboConfig(const JsonData& rows) {
  if (!rows) return {};
  GameComboConfig config;
  // Each row adds an entry to all three lists before its cells are read, so they stay equally
  // long; an empty cell leaves 0 in its step.
  for (const JsonData& row : rows)
    Columns(row)("ComboCount", config.comboCount.emplace_back())(
        "NoInputClearComboTime", config.comboClearTime.emplace_back())(
        "ScoreRatio", config.scoreRatio.emplace_back());
  return config;
}

void GameConfig::DecodeFirstRound() {
  // Must come before `front()`, which is undefined on an empty list.
  if (commonConfig.allRoundByLevel.empty()) Fail("the level has no rounds");
  const int roundId = commonConfig.allRoundByLevel.front();
  const JsonData& row = RoundJson(roundId);
  if (!row)
    Fail(TableName(commonConfig.gameId, "PassConfig") + " has no round " + std::to_string(roundId));
  roundConfig.DecodeJsonData(commonConfig.gameId, row, roundId);
}

GameStructType GameConfig::GetGameStructTypeByGameId(const std::string& gameId) {
  const JsonData table = tables("TrainingGameTypeConfig", 0);
  // The first column is searched through all rows before the second, so a game listed in both
  // counts as `MultiRoundGame`.
  for (const auto& [column, type] : {std::pair{"MultiRoundGame", GameStructType::MultiRoundGame},
                                     std::pair{"TimingGame", GameStructType::TimingGame}})
    for (const JsonData& row : table) {
      std::vector<std::string> games;
      Columns(row).Maybe(column, games);
      if (std::find(games.begin(), games.end(), gameId) != games.end()) return type;
    }
  return GameStructType::Unknow;
}

void GameConfig::ApplyTraining(wire::TrainSchemeEnum trainId) {
  trainLevelConfig =
      TrainingGameLevelConfig(tables(ConfigConstantUtils::TrainingGameLevelConfig, 0), trainId);
  GameCommonConfig& level = commonConfig;
  level.gameStructType = GetGameStructTypeByGameId(std::to_string(level.gameId));
  // Kept because `allRoundNum` changes below, while the time is scaled by the level's own count.
  // It is at least 1, as `DecodeFirstRound` fails on an empty list, so the division holds.
  const int listed = level.allRoundNum;
  if (level.gameStructType == GameStructType::MultiRoundGame) {
    const int rounds = trainLevelConfig->RoundCount;
    if (rounds < 1) Fail("no rounds for the training scheme " + std::to_string(trainId));
    level.allRoundNum = rounds;
    // Multiplies before the whole-number division, to lose less. With 4 rounds, 5 targets of 10
    // points and 20 points a round: 4 * (200 + 80) / 5 = 224.
    const int answers = rounds *
                        (roundConfig.targetCount * roundConfig.ClickRightScore * rounds +
                         rounds * roundConfig.roundSuccessScore) /
                        (rounds + 1);
    const auto time = static_cast<float>(level.gameTime);
    // Goes on with that example: 60 seconds at 5 points add 60 * 0.1 * 5 = 30, so 254 passes the
    // level.
    level.levelUpScore = static_cast<int>(time * 0.1f * static_cast<float>(level.surplusTimeScore) +
                                          static_cast<float>(answers));
    if (level.maxScore != 0) level.maxScore = level.levelUpScore;
    // 60 seconds for 3 listed rounds become 60 / 3 * 4 + 4 - 1 = 83 for 4 rounds.
    level.gameTime =
        static_cast<int>(time / static_cast<float>(listed) * static_cast<float>(rounds) +
                         static_cast<float>(rounds) - 1);
  } else {
    // Games of the other types play one round; a timing game also gets at least `MinGameTime`.
    level.allRoundNum = 1;
    if (level.gameStructType == GameStructType::TimingGame)
      level.gameTime = std::max(level.gameTime, trainLevelConfig->MinGameTime);
  }
  if (level.maxWrongCount < 0) {  // the game knows no mistakes
    // Has to be set, as the default 0 would count as a limit.
    roundConfig.currentRoundMaxWrongCount = -1;
    return;
  }
  // Uses the new number of rounds. 5 mistakes over 4 rounds give 1.25, rounded up to 2 a round,
  // and the total grows to 8 to match.
  roundConfig.currentRoundMaxWrongCount = static_cast<int>(
      std::ceil(static_cast<float>(level.maxWrongCount) / static_cast<float>(level.allRoundNum)));
  level.maxWrongCount = roundConfig.currentRoundMaxWrongCount * level.allRoundNum;
}

void GameConfig::ApplyEndless() {
  unlimitConfig =
      GameUnlimitConfig(tables(ConfigConstantUtils::UnLimitMathConfig, 0), commonConfig.gameId);
  GameCommonConfig& level = commonConfig;
  const std::vector<int>& ladder = unlimitConfig->GamePassIds;
  auto start = ladder.begin();
  if (level.gameType == wire::GAME_TYPE_SPEED_READING_TRAINING) {
    if (level.allRoundByLevel.empty()) Fail("the level has no rounds");
    // Speed reading joins the ladder at the level's first round: from 1, 2, 5, 8 a level starting
    // with 5 keeps 5, 8. Other types start at the bottom.
    start = std::find(ladder.begin(), ladder.end(), level.allRoundByLevel.front());
    if (start == ladder.end()) Fail("the endless ladder doesn't have the level's first round");
  }
  level.allRoundByLevel.assign(start, ladder.end());
  level.maxWrongCount = unlimitConfig->ErrorTimes;
  level.unlimitGameTime = unlimitConfig->Time > 0 ? unlimitConfig->Time : -1;
  // Only now is the list the ladder's; time and pass score below come from this round and replace
  // those of the level row.
  DecodeFirstRound();
  // The length of the ladder doesn't limit the number of rounds.
  level.allRoundNum = std::numeric_limits<int>::max();
  level.gameTime = roundConfig.EndTime;
  level.levelUpScore = roundConfig.UpScore;
  // Whole points a second: 100 points over 30 seconds make 3. The test avoids dividing by an
  // `EndTime` of 0.
  level.surplusTimeScore = level.gameTime >= 1 ? roundConfig.roundSuccessScore / level.gameTime : 0;
}
