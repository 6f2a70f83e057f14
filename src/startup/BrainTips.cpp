/*
 * Picks a random tip from the config rows whose Time names the current stage of the day, and looks
 * up its text by id.
 */
#include "startup/BrainTips.h"

#include <vector>

#include "engine/Engine.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/MultilingualManager.h"

TimeStage BrainTips::Now() {
  const int hour = DateTime::Now().Hour();
  // Whole hours count: 10:59 is still morning. Night is what remains, 18 to 5.
  return hour >= 6 && hour <= 10    ? TimeStage::Morning
         : hour >= 11 && hour <= 13 ? TimeStage::Noon
         : hour >= 14 && hour <= 17 ? TimeStage::Afternoon
                                    : TimeStage::Night;
}

std::string BrainTips::ForNow() {
  const std::string now = std::to_string(static_cast<int>(Now()));
  std::vector<std::string> ids;
  // The added commas let only whole entries match: ",1," isn't found in ",12,3,".
  for (const JsonData& row :
       CommonConfigManager::GetCacheData(ConfigConstantUtils::BrainScienceTipConfig))
    if (("," + row.TryGetString("Time") + ",").find("," + now + ",") != std::string::npos)
      ids.push_back(row.TryGetString("TxtLanguageId"));
  if (ids.empty()) return {};
  return MultilingualManager::GetTextDescribeFromId(Random::Main().Pick(ids));
}
