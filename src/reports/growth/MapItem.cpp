/*
 * Turns one curve of the server into the values, axis limits and labels of a chart, or shows the
 * newcomer object when no value is above 0. InitData takes the data and marks it as new. Settle
 * has to come after it, since it uses up that mark to decide whether the chart rises.
 */
#include "reports/growth/MapItem.h"

#include <algorithm>
#include <cmath>

#include "engine/template/Styles.h"
#include "foundation/MultilingualManager.h"
#include "reports/growth/ProgressItemAnim.h"
#include "share/Ability.h"
#include "ui/BrokenLineDiagram.h"

EXPOSE(MapItem, BrokenLineDiagram, max, min, newcomer, Settle, Name, PointsBefore, SetYMax,
       InitData)

float MapItem::Bottom(float lowest, float top) {
  // The step is the power of ten within the range, which counts as at least 1. With a lowest value
  // of 432 and a top of 480 the range is 48, the step 10 and the result 430. The 1 taken off keeps
  // a lowest value of 430 off the edge: it gives 420.
  const float range = std::max(1.f, top - lowest);
  const float step = std::pow(10.f, std::floor(std::log10(range)));
  return std::max(0.f, std::floor((lowest - 1) / step) * step);
}

float MapItem::SetYMax(const std::vector<float>& list, int currentScore) {
  float highest = std::max(0.f, static_cast<float>(currentScore));
  for (const float value : list) highest = std::max(highest, value);
  return highest;
}

void MapItem::InitData(const wire::BrainCurve& brainCurve) {
  HOTFIX(brainCurve);
  std::vector<float> values;
  for (const float value : brainCurve.data()) values.push_back(std::round(value));
  // Today's score always comes last, so the list is never empty for the minimum and maximum below.
  values.push_back(std::round(brainCurve.current_score()));
  const auto top = static_cast<float>(brainCurve.y_max());
  ::BrokenLineDiagram& chart = *BrokenLineDiagram;
  if (chart.values == values && chart.axisYMax == top) return;

  type_ = brainCurve.brain_type();
  chart.axisYMax = top;
  chart.axisYMin = Bottom(std::ranges::min(values), top);
  chart.values = std::move(values);
  max->SetText(MiscUtils::Format("{0:F0}", chart.axisYMax));
  min->SetText(MiscUtils::Format("{0:F0}", chart.axisYMin));
  chart.SetColor(type_ ? Ability::Of(type_).color : Styles::ColorOf("main"));
  const bool isEmpty = std::ranges::max(chart.values) <= 0;
  newcomer->SetActive(isEmpty);
  max->SetActive(!isEmpty);
  min->SetActive(!isEmpty);
  chart.SetActive(!isEmpty);
  chart.CreateDiagram();
  isNew_ = true;
}

void MapItem::Settle(bool isSeen) {
  // The mark is cleared for unseen pages too, so they don't rise later.
  const bool isNew = std::exchange(isNew_, false);
  if (isNew && isSeen && BrokenLineDiagram->IsActive())
    BrokenLineDiagram->Get<ProgressItemAnim>()->Play();
}

std::string MapItem::Name() const {
  return type_ ? Ability::Of(type_).Name()
               : MultilingualManager::GetTextDescribeFromId("350200001");
}

Color MapItem::TitleColor() const {
  return type_ ? Ability::Of(type_).sign : Styles::ColorOf("ink");
}

int MapItem::PointsBefore() const { return static_cast<int>(BrokenLineDiagram->values.size()) - 1; }
