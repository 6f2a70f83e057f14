#pragma once
#include <vector>

#include "engine/Engine.h"

class BrokenLineImage;
class BrokenLineSelectItem;

// A curve over an area, with a column for each value: a tap on one shows its value in a bubble,
// which needs 100 units above the highest one.
//
//   <Use name="curve" template="Prefab/Common/Chart" left="52" right="52" top="120" height="170"/>
//
//   curve->values = {571, 576, 618.5f};
//   curve->axisYMin = 560, curve->axisYMax = 625;
//   curve->SetColor(Styles::ColorOf("memory"));
//   curve->CreateDiagram();
class BrokenLineDiagram : public Component {
  COMPONENT(BrokenLineDiagram, Component)
 public:
  // At the lower and the upper edge. Values beyond them lie outside.
  float axisYMin = 0, axisYMax = 0;
  std::vector<float> values;
  // The area, and the line along its values.
  Ref<BrokenLineImage> lineImg;
  Optional<BrokenLineImage> line;
  // A grid line and a column, of which there is one for each value, and where they go.
  Ref<SceneObject> bottomLineParent, bottomLine, SelectLineParent;
  Ref<BrokenLineSelectItem> selectLine;
  // Marks the newest value; the dot has the curve's colour.
  Optional<SceneObject> lastPoint;
  Optional<Image> lastDot;
  std::vector<Ref<SceneObject>> list;
  std::vector<Ref<BrokenLineSelectItem>> listLine;

  // After a change of the fields above; the newest value is chosen.
  void CreateDiagram();
  void CreateBottomLine(int count);
  void Clear();
  void CreateSelectLine(int count);
  void ClearBrokenLineSelectItem();
  // Of the curve and all that belongs to it; the area fades out towards the baseline.
  void SetColor(const Color& color);

  void OnWake() override;

  // Of a value above the baseline.
  float HeightOf(float value) const;

 private:
  // Of a column, from the left edge. A single one stands in the middle.
  float PlaceOf(int index, int count) const;
};
