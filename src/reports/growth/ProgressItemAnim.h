#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

// Lets a chart, on one object with its `BrokenLineDiagram`, rise from the baseline; the values can
// be tapped once it stands.
class ProgressItemAnim : public Component {
  COMPONENT(ProgressItemAnim, Component)
 public:
  // The part of the way in a frame, of 60 a second.
  float speed = 0.04f;

  void Play();
  void OnDisable() override;

 private:
  void Show(float part);

  // The chart's own, and as far as they have risen.
  std::vector<Vec2> points_, shown_;
  Tween rising_;
};
