#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

// Lets a figure grow into another one, on one object with its `CustomImage`: from the points that
// it has, new ones from the middle.
class BrainImgAnim : public Component {
  COMPONENT(BrainImgAnim, Component)
 public:
  // The part of the way in a frame, of 60 a second.
  float speed = 0.1f;
  std::vector<Vec2> current;

  void Play(std::vector<Vec2> targetList);

 private:
  void Show(float part);

  std::vector<Vec2> from_;
  Tween growing_;
};
