#include "game/Scoreboard.h"

#include <algorithm>

#include "game/GameConfig.h"
#include "game/SingleGamePlayer.h"

Scoreboard::Scoreboard(const SingleGamePlayer& player, const GameConfig& config, int64_t now)
    : score(player.currentScore),
      target(std::max(config.commonConfig.levelUpScore, 0)),
      combo(player.currentComboCount) {
  const bool isEndless = config.Mode().IsEndless();
  const int safe = config.TakesPointsBack() ? std::min(score, player.safeScore) : score;
  isReached = target > 0 && safe >= target;
  // Each level of an endless play sets a target of its own.
  const int from = isEndless ? target - config.roundConfig.UpScore : 0;
  if (target > from)
    filled =
        std::clamp(static_cast<float>(score - from) / static_cast<float>(target - from), 0.f, 1.f);

  if (config.gameComboConfig) factor = NextCombo(*config.gameComboConfig, player, now).second;

  const int roundLimit = config.roundConfig.currentRoundMaxWrongCount;
  const bool isRound = roundLimit > 0;
  if (isRound || config.commonConfig.gameMode != wire::TRAINING)
    wrongLimit = std::max(isRound ? roundLimit : config.commonConfig.maxWrongCount, 0);
  // The one too many ends the play; there is no fourth of three.
  wrongs = std::min(isRound ? player.currentRoundWrongCount : player.currentWrongCount, wrongLimit);
}
