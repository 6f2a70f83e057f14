/*
 * Sets the user's number beside the average, as two texts and two bars. ShowData receives the
 * pairs for training days and brain growth and passes on the one that `contrastType` names. Each
 * of the Weekly methods writes its texts and decides what a full bar stands for, and SetFillAmount
 * turns the values into parts of it.
 */
#include "reports/weekly/ContrastContent.h"

#include <algorithm>
#include <cmath>

#include "foundation/MultilingualManager.h"
#include "ui/GrowBar.h"

EXPOSE(ContrastContent, SelfTxt, AverageTxt, selfProgressValue, averageProgressValue, contrastType,
       ShowData, WeeklyTrainDayNum, WeeklyBrainGrowth, WeeklyGameTime)

namespace {
// With its sign, and nothing but that for next to nothing.
std::string Growth(float value) {
  // Rounded before the sign is chosen, so 0.04 and -0.04 both give "0.0", while 0.06 gives "+0.1".
  // A negative number brings its own minus.
  const float rounded = std::round(value * 10) / 10;
  if (rounded == 0) return "0.0";
  return (rounded > 0 ? "+" : "") + MiscUtils::Format("{0:F1}", rounded);
}
}  // namespace

void ContrastContent::ShowData(float userTraindays, float averageTraindays, float userBrainGrow,
                               float averageBrainGrow) {
  HOTFIX(userTraindays, averageTraindays, userBrainGrow, averageBrainGrow);
  if (contrastType == ContrastType::TrainDay) WeeklyTrainDayNum(userTraindays, averageTraindays);
  if (contrastType == ContrastType::BrainGrouth) WeeklyBrainGrowth(userBrainGrow, averageBrainGrow);
}

void ContrastContent::WeeklyTrainDayNum(float user, float average) {
  HOTFIX(user, average);
  constexpr float kWeek = 7;
  SelfTxt->SetText(MultilingualManager::Format("weekly.days", std::lround(user)));
  AverageTxt->SetText(MultilingualManager::Format("weekly.averageDays", std::lround(average)));
  // Measured against the whole week, so 3.5 days fill half a bar whatever the other value is.
  SetFillAmount(user, average, kWeek);
}

void ContrastContent::WeeklyBrainGrowth(float user, float average) {
  HOTFIX(user, average);
  SelfTxt->SetText(Growth(user));
  AverageTxt->SetText(MultilingualManager::Format("weekly.average", Growth(average)));
  // The larger value fills its bar: growth of 4 against 10 gives parts of 0.4 and 1.
  SetFillAmount(user, average, std::max(user, average));
}

void ContrastContent::WeeklyGameTime(float user, float average) {
  HOTFIX(user, average);
  constexpr float kMinute = 60;
  // Seconds become decimal minutes: 90 shows as 1.50.
  SelfTxt->SetText(MiscUtils::Format("{0:F2}", user / kMinute));
  AverageTxt->SetText(MultilingualManager::Format("weekly.average",
                                                  MiscUtils::Format("{0:F2}", average / kMinute)));
  SetFillAmount(user, average, std::max(user, average));
}

// A bar is never empty, also after a loss.
void ContrastContent::SetFillAmount(float user, float average, float full) {
  constexpr float kLeast = 0.1f;
  const auto part = [full, kLeast](float value) {
    // With two losses `full` is negative, and dividing would turn the greater loss into a long
    // bar: -2 by -1 is 2. So both get the least part, as they do when `full` is 0.
    return full > 0 ? std::clamp(value / full, kLeast, 1.f) : kLeast;
  };
  for (const auto& [bar, value] :
       {std::pair(selfProgressValue, user), {averageProgressValue, average}})
    isStill ? bar->SetPart(part(value)) : bar->Grow(part(value));
}
