/*
 * Writes a value before and after training into whichever texts, marks and bar a row has; absent
 * ones are skipped. Init() animates from the old value to the new one, while ShowUntrained() shows
 * a still, pale bar.
 */
#include "home/result/TrainResultItem.h"

#include <algorithm>
#include <cmath>

#include "foundation/MiscUtils.h"
#include "share/RuntimeTool.h"
#include "ui/GrowBar.h"
#include "ui/TextUtils.h"

EXPOSE(TrainResultItem, curValueTxt, changeValueTxt, percentValueText, upMark, unchangeMark,
       progressImg, Init, ShowUntrained, Change)

namespace {
// Smaller ones round to 0.
constexpr float kLeastChange = 0.005f;
constexpr float kPale = 0.45f;
}  // namespace

std::string TrainResultItem::Change(float oldValue, float newValue) {
  const float change = newValue - oldValue;
  // The threshold decides the sign, so no "−0.00" appears: 70 to 69.5 gives "−0.50", 70 to 69.998
  // gives "+0.00".
  if (change <= -kLeastChange) return "−" + MiscUtils::Format("{0:F2}", -change);
  return "+" + MiscUtils::Format("{0:F2}", std::max(change, 0.f));
}

std::string TrainResultItem::Percent(float oldValue, float newValue) {
  if (oldValue <= 0) return {};
  const float change = newValue - oldValue;
  // A change that rounds to no whole point counts as 0%, so small values do not look dramatic: 10
  // to 10.4 gives "0%", not "+4%", while 50 to 56 gives "+12%".
  const long percent = std::lround(change) ? std::lround(100 * change / oldValue) : 0;
  return (percent > 0 ? "+" : percent < 0 ? "−" : "") + std::to_string(std::abs(percent)) + "%";
}

void TrainResultItem::Init(float oldValue, float newValue, float progress) {
  HOTFIX(oldValue, newValue, progress);
  Host().SetActive(true);
  if (curValueTxt) {
    ShowValue(oldValue);
    TextUtils::NumRollAnimation(curValueTxt.Get(), RuntimeTool::ConvertPointNum(newValue, 1),
                                "{0:F1}");
  }
  if (changeValueTxt) changeValueTxt->SetText(Change(oldValue, newValue));
  if (percentValueText) {
    const std::string percent = Percent(oldValue, newValue);
    percentValueText->SetText(percent);
    percentValueText->SetActive(!percent.empty());
  }
  const bool isUp = newValue - oldValue >= kLeastChange;
  if (upMark) upMark->SetActive(isUp);
  // Also shown after a fall, not only when nothing changed.
  if (unchangeMark) unchangeMark->SetActive(!isUp);
  if (!progressImg) return;
  // Undoes the paleness that ShowUntrained() may have left.
  progressImg->bar->Host().SetOpacity(1);
  // Without a known part, a value of 72 fills 0.72 of the bar.
  progressImg->Grow(progress > 0 ? progress : newValue / 100);
}

void TrainResultItem::ShowValue(float value) {
  curValueTxt->SetText(MiscUtils::Format("{0:F1}", RuntimeTool::ConvertPointNum(value, 1)));
}

void TrainResultItem::ShowUntrained(float progress) {
  if (changeValueTxt) changeValueTxt->SetText("–");
  if (!progressImg) return;
  progressImg->bar->Host().SetOpacity(kPale);
  progressImg->SetPart(progress);
}
