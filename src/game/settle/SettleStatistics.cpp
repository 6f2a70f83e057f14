/*
 * Shows the statistics of a play as a chart and a list of lines. `Show` gets both from a manager
 * that lives only for the call, and takes the chart's heading from the end of the list.
 * `SetBrokenDia` then fixes the upper edge of the chart, on which the height of the average line
 * depends.
 */
#include "game/settle/SettleStatistics.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "foundation/MiscUtils.h"
#include "game/settle/GameSettleDeepDataLine.h"
#include "game/settle/GameSettleDeepDataManager.h"
#include "net/protocol/statistics.pb.h"
#include "ui/BrokenLineDiagram.h"
#include "ui/RowList.h"

EXPOSE(SettleStatistics, DeepDataParent, chart, TranDeepLineParent, heading, BrokenDia, highest,
       DepthDataStdLineObj, average, Show)

void SettleStatistics::SetColor(const engine::Color& color) { BrokenDia->SetColor(color); }

void SettleStatistics::Show(const wire::ReportGameDepthData_S2C& data) {
  HOTFIX(data);
  // The first call counts even if it brings no lines.
  if (std::exchange(isShown_, true)) return;
  GameSettleDeepDataManager manager;
  std::vector<GameSettleDeepLineEntity> lines = manager.GetDepthDataById(data);
  if (lines.empty()) return;
  if (!manager.ListPots.empty()) {
    heading->SetData(lines.back());
    lines.pop_back();
  }
  // The first play has nothing to be compared with.
  if (manager.ListPots.size() > 1) {
    chart->SetActive(true);
    // The history is already scaled, so the average needs the same factor: 0.45 becomes 45 in a
    // chart of percentages.
    SetBrokenDia(manager.ListPots, data.chat_average_value() * manager.ListUnit);
    Tween::Opacity(*chart, 1, 0.25f).From(0);
  }
  DeepDataParent->SetActive(true);
  TranDeepLineParent->Show(lines, &GameSettleDeepLineEntity::LanId,
                           &GameSettleDeepDataLine::SetData);
  // There is a first row, because the manager adds the heading only to a list that has other
  // lines.
  TranDeepLineParent->Rows().front()->Need("line").SetActive(false);
  Tween::Opacity(*DeepDataParent, 1, 0.25f).From(0);
}

void SettleStatistics::SetBrokenDia(std::vector<float> potList, float standredValue) {
  for (float& value : potList) value = std::round(std::max(value, 0.f) * 100) / 100;
  const float max = std::ranges::max(potList);
  // Leaves a fifth above the highest value, but at least 0.1: 50 gives an edge of 60, 0.2 gives
  // 0.3, and a history of zeros still gets 0.1.
  BrokenDia->axisYMax = std::round((max + std::max(0.2f * max, 0.1f)) * 10) / 10;
  highest->SetText(MiscUtils::Format("{0}", BrokenDia->axisYMax));
  BrokenDia->values = std::move(potList);
  BrokenDia->CreateDiagram();
  DeepDataStandredSet(standredValue, BrokenDia->axisYMax);
}

void SettleStatistics::DeepDataStandredSet(float standredValue, float max) {
  for (const auto& part : {DepthDataStdLineObj, average}) part->SetActive(standredValue > 0);
  // An average above the edge is drawn on it: 75 with an edge of 60 lies at 60.
  const float value = std::min(standredValue, max);
  DepthDataStdLineObj->SetOffset({0, BrokenDia->HeightOf(value)});
  DepthDataStdLineObj->SetFirst();  // behind the curve
}
