#pragma once
#include <vector>

#include "engine/Engine.h"
#include "net/protocol/reports.pb.h"

class BrokenLineDiagram;

// The curve of the brain value or of one ability.
class MapItem : public Component {
  COMPONENT(MapItem, Component)
 public:
  Ref<::BrokenLineDiagram> BrokenLineDiagram;
  // What the upper and the lower edge stand for.
  Ref<Text> max, min;
  // In place of a curve before the first game.
  Ref<SceneObject> newcomer;

  // The same curve again leaves everything as it is, also the value that the user has tapped.
  void InitData(const wire::BrainCurve& brainCurve);
  // After that: a new curve that is seen rises from the baseline.
  void Settle(bool isSeen);

  std::string Name() const;
  Color TitleColor() const;
  // The values before today's.
  int PointsBefore() const;
  // The highest of these, and not below 0.
  static float SetYMax(const std::vector<float>& list, int currentScore);
  // A round number below the lowest value, so that the curve fills the height.
  static float Bottom(float lowest, float top);

 private:
  wire::BRAIN_TYPE type_ = wire::BRAIN_SUM;
  bool isNew_ = false;
};
