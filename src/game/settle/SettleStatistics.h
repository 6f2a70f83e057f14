#pragma once
#include <vector>

#include "engine/Engine.h"

class BrokenLineDiagram;
class GameSettleDeepDataLine;
class RowList;

namespace wire {
class ReportGameDepthData_S2C;
}

// The statistics of a play that was won: the curve of the last plays and a few plain lines. Nothing
// is shown before they have come, and only the first ones count.
class SettleStatistics : public Component {
  COMPONENT(SettleStatistics, Component)
 public:
  Ref<SceneObject> DeepDataParent, chart;
  Ref<RowList> TranDeepLineParent;
  Ref<GameSettleDeepDataLine> heading;
  Ref<BrokenLineDiagram> BrokenDia;
  // What its upper edge stands for.
  Ref<Text> highest;
  // The average of all players, and what that line is called.
  Ref<SceneObject> DepthDataStdLineObj, average;

  void SetColor(const engine::Color& color);
  void Show(const wire::ReportGameDepthData_S2C& data);

 private:
  void SetBrokenDia(std::vector<float> potList, float standredValue);
  void DeepDataStandredSet(float standredValue, float max);
  bool isShown_ = false;
};
