/*
 * Keeps a step for each game in the device's preferences and tells whether the invitation is due,
 * which is so only at Meet.
 */
#include "social/comments/GameReadyCommentTip.h"

#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"

EXPOSE(GameReadyCommentTip, SetTipCondition)

namespace {
std::string GetPrefKey(int gameId) {
  return ConstantUtils::challengeCompleteTipPrefix + std::to_string(gameId);
}
}  // namespace

void GameReadyCommentTip::SetTipCondition(TipConditionEnum condition, int gameId) {
  HOTFIX_STATIC(condition, gameId);
  const std::string key = GetPrefKey(gameId);
  const int next = static_cast<int>(condition);
  // Relies on the order of the enum's values: after Tipped (2), passing the last level again with
  // Meet (1) changes nothing.
  if (next > Preferences::GetInt(key)) Preferences::SetInt(key, next);
}

bool GameReadyCommentTip::GetTipCondition(int gameId) {
  return Preferences::GetInt(GetPrefKey(gameId)) == static_cast<int>(TipConditionEnum::Meet);
}
