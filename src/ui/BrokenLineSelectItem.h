#pragma once
#include "engine/Engine.h"

class BrokenLineDiagram;
class CommonAnimation;

// A column of a chart, on one object with its toggle: while that is on, a bubble above the curve
// shows the value.
class BrokenLineSelectItem : public Component {
  COMPONENT(BrokenLineSelectItem, Component)
 public:
  Ref<BrokenLineDiagram> brokenLineDiagram;
  // The bubble; its first child is its body, which is mirrored to point the other way.
  Ref<SceneObject> tip;
  Ref<Text> valueTxt;
  // On the value, with a dot in the curve's colour, and from there down to the baseline.
  Optional<SceneObject> point;
  Optional<Image> dot, stem;
  Optional<CommonAnimation> CA;
  float value = 0;

  void Init(float value);
  // As the last column begins.
  void InitRefresh(bool isOn);

  void OnWake() override;
  void OnDisable() override;

 private:
  void Choose(bool isOn);
  void Show(bool isOn);
  void PlaceTip(bool isToTheRight);
};
