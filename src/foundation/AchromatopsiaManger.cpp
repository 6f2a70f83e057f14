/*
 * Keeps the colour mode and a mark per game in the preferences, with no state of its own.
 * GetShowTips asks and marks in one go, so a caller that gets true has to show the tip.
 */
#include "foundation/AchromatopsiaManger.h"

#include "engine/services/Preferences.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"

EXPOSE_RECORD(AchromatopsiaManger, IsAchromatopsia, SetAchromatopsia, GetNeed, GetShowTips)

namespace {

constexpr const char* kKey = "IsAchromatopsia";

// Game 12 gets "12Achromatopsia". One caller builds it from the row's text and the other from a
// number, so both must read alike.
std::string TipKey(const std::string& gameId) { return gameId + "Achromatopsia"; }

}  // namespace

bool AchromatopsiaManger::IsAchromatopsia() { return Preferences::GetInt(kKey) == 1; }

void AchromatopsiaManger::SetAchromatopsia(bool isOn) {
  HOTFIX_STATIC(isOn);
  Preferences::SetInt(kKey, isOn);
  if (isOn) return;
  // A game with a need of 1 keeps its mark.
  for (const JsonData& row : CommonConfigManager::GetCacheData(ConfigConstantUtils::GameConfig))
    if (row.TryGetInt("NeedParachromatism") > 1)
      Preferences::SetInt(TipKey(row["GameID"].Text()), 0);
}

int AchromatopsiaManger::GetNeed(int gameId) {
  return CommonConfigManager::GetCacheData(ConfigConstantUtils::GameConfig)
      .FindRow("GameID", std::to_string(gameId))
      .TryGetInt("NeedParachromatism");
}

bool AchromatopsiaManger::GetShowTips(int gameId) {
  HOTFIX_STATIC_RESULT(gameId);
  const std::string key = TipKey(std::to_string(gameId));
  // Checked before the mark is written, so asking outside the mode doesn't use up the tip.
  if (GetNeed(gameId) < 1 || !IsAchromatopsia() || Preferences::GetInt(key) != 0) return false;
  Preferences::SetInt(key, 1);
  return true;
}
