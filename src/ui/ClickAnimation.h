#pragma once
#include "engine/Engine.h"

// Makes any element shrink under the finger. Buttons do so by themselves.
class ClickAnimation : public Component {
  COMPONENT(ClickAnimation, Component)
 public:
  bool isZoom = true;
  // Shrinks softly instead of at once.
  bool isGradient = false;
  float zoomScale = 0.9f;
  // At rest.
  Vec3 defaultVt{1, 1, 1};

  void OnStart() override;
  void OnDisable() override;
  void OnAnimate() override;

 private:
  void Press(bool isPressed);

  bool isDown = false, isPlaying = false;
  float lerpT = 0;  // 0: at rest, 1: pressed
};
