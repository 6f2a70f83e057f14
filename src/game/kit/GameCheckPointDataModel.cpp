/*
 * Chooses the next round of a play and works out what the time left and the mistakes avoided are
 * worth. Begin has to come first, as these steps read gameConfig without a check. A round's row is
 * decoded into the one roundConfig inside the shared settings, so the pointer handed out refers to
 * the same object each time and its former content is lost. On an endless ladder this also
 * rewrites time and target in commonConfig, from which the clock and point methods then read.
 */
#include "game/kit/GameCheckPointDataModel.h"

#include <algorithm>
#include <cmath>

#include "foundation/LogUtils.h"
#include "game/SingleGamePlayer.h"
#include "game/kit/SingleGameBase.h"

EXPOSE(GameCheckPointDataModel, currentGame, gameRecordId, trainId, currentRoundIndex, playTime,
       levelTime, GetConfig, ResetAllData, RefreshRoundData, GetNextRoundConfig,
       IsDownConfigByUnlimit, IsUnlimitMode, GetRemainTime, GetTimeUsage, GetLeftTimeScore,
       GetTimeScore, GetErrorLeftScore, GetDivision)

void GameCheckPointDataModel::Begin(SingleGameBase& game, std::shared_ptr<GameConfig> config) {
  currentGame = &game;
  gameConfig = std::move(config);
  ResetAllData();
  RefreshRoundData(&gameConfig->roundConfig);
}

void GameCheckPointDataModel::ResetAllData() {
  HOTFIX();
  currentRoundIndex = 0;
}

void GameCheckPointDataModel::RefreshRoundData(GameRoundConfig* roundConfig) {
  HOTFIX(roundConfig);
  if (roundConfig) Player().ResetRoundData();
}

SingleGamePlayer& GameCheckPointDataModel::Player() {
  return SingleGamePlayerManager::GetSelfPlayer();
}

// ---- The next round

GameRoundConfig* GameCheckPointDataModel::GetNextRoundConfig(bool isRoundSuccess) {
  HOTFIX_RESULT(isRoundSuccess);
  using Advance = GameModeRow::Advance;
  GameCommonConfig& common = gameConfig->commonConfig;
  GameRoundConfig& round = gameConfig->roundConfig;
  const std::vector<int>& listed = common.allRoundByLevel;
  int roundId = round.roundId;
  switch (gameConfig->Mode().advance) {
    case Advance::Same:
      break;
    case Advance::Listed:
      // Raised before use: after a reset the first call takes entry 1, and going past the last
      // entry throws std::out_of_range.
      roundId = listed.at(static_cast<size_t>(++currentRoundIndex));
      break;
    case Advance::UpAndDown:
      ++currentRoundIndex;
      if (isRoundSuccess)
        ++roundId;
      else if (Player().islastWrong)
        --roundId;
      // At round 10 of 10 a success gives 11 and is held at 10. The inner max keeps the upper
      // bound from falling below 1, for which std::clamp is undefined.
      roundId = std::clamp(roundId, 1, std::max(gameConfig->RoundCount(), 1));
      break;
    case Advance::Ladder:
      if (IsDownConfigByUnlimit(isRoundSuccess))
        --currentRoundIndex;
      else if (isRoundSuccess)
        ++currentRoundIndex;
      currentRoundIndex = std::clamp(currentRoundIndex, 0, static_cast<int>(listed.size()) - 1);
      roundId = listed.at(static_cast<size_t>(currentRoundIndex));
      break;
  }
  const JsonData& row = gameConfig->RoundJson(roundId);
  if (!row) {
    LogUtils::LogError("无指定回合config数据：gameId：" + std::to_string(common.gameId) +
                       "，roundId：" + std::to_string(roundId));
    return nullptr;
  }
  round.DecodeJsonData(common.gameId, row, roundId);
  if (IsUnlimitMode()) {
    RefreshRoundConfig(round);
    // Counts on from the points already won: 300 points and an UpScore of 200 make a target of
    // 500.
    common.levelUpScore = Player().currentScore + round.UpScore;
  }
  return &round;
}

bool GameCheckPointDataModel::IsDownConfigByUnlimit(bool isRoundSuccess) {
  HOTFIX_RESULT(isRoundSuccess);
  if (!IsUnlimitMode()) return false;
  const GameUnlimitConfig& ladder = *gameConfig->unlimitConfig;
  // A reference, so the reset below reaches the player. With ComboErrorBack at 3, counts of 0 to 2
  // change nothing; at 3 the count starts anew. A negative limit switches steps down off.
  int& inARow = Player().currentContinueWrongCount;
  if (ladder.ComboErrorBack < 0 || inARow < ladder.ComboErrorBack) return false;
  inARow = 0;
  return isRoundSuccess || ladder.GameMode != UnlimitGameMode::RoundMode;
}

void GameCheckPointDataModel::RefreshRoundConfig(const GameRoundConfig& rdConfig) {
  if (!IsUnlimitMode()) return;
  GameCommonConfig& common = gameConfig->commonConfig;
  common.gameTime = rdConfig.EndTime;
  common.surplusWrongScore = 0;
  // Points for each second left: 100 points over 20 seconds give 5, which GetTimeScore multiplies
  // by the remaining time.
  common.surplusTimeScore = common.gameTime > 0 && rdConfig.roundSuccessScore > 0
                                ? rdConfig.roundSuccessScore / common.gameTime
                                : 0;
}

// ---- Time and points

float GameCheckPointDataModel::GetRemainTime() const {
  return std::max(static_cast<float>(gameConfig->commonConfig.gameTime) - levelTime, 0.f);
}

float GameCheckPointDataModel::GetTimeUsage() const {
  const int whole = gameConfig->commonConfig.gameTime;
  // Goes above 1 once the time is overrun. Without a time limit it is 0, so GetLeftTimeScore then
  // takes the whole maxScore.
  return whole > 0 ? levelTime / static_cast<float>(whole) : 0;
}

float GameCheckPointDataModel::GetLeftTimeScore() const {
  const float left = std::max(1 - GetTimeUsage(), 0.f);
  // With 15 of 60 seconds used, a maxScore of 50 gives 37.5, cut to 37.
  return std::trunc(left * static_cast<float>(gameConfig->commonConfig.maxScore));
}

float GameCheckPointDataModel::GetTimeScore() const {
  return GetRemainTime() * static_cast<float>(gameConfig->commonConfig.surplusTimeScore);
}

float GameCheckPointDataModel::GetErrorLeftScore(int failedCount) const {
  const GameCommonConfig& common = gameConfig->commonConfig;
  if (failedCount >= common.maxWrongCount) return 0;
  return static_cast<float>(common.surplusWrongScore * (common.maxWrongCount - failedCount));
}

wire::GameHelpModel* GameCheckPointDataModel::GetCurrentGameHelpModel() {
  for (auto& [type, help] : gameConfig->commonConfig.gameHelpModel)
    if (help.help_count() > 0) return &help;
  return nullptr;
}

float GameCheckPointDataModel::GetDivision(float num1, float num2) {
  if (num2 == 0) return 0;
  // 1/8 becomes 12.5 and so 0.12, while 3/8 becomes 37.5 and so 0.38.
  return static_cast<float>(std::nearbyint(static_cast<double>(num1) / num2 * 100) / 100);
}
