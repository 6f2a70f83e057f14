#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"

namespace game18 {

// A kart. It is on its new lane at once for whoever asks, and gets there in a moment.
class Game18Car : public Component {
  COMPONENT(Game18Car, Component)
 public:
  Ref<Image> body;
  Ref<SceneObject> wind;
  int lane = 0;  // 0 is the left one

  // Whole and upright on its left lane.
  void Init();
  void ChangeLane();
  // Rolls up to its place from below, or away under the gantry.
  void Roll(bool isEnter, float seconds);
  void SetDriving(bool isDriving);
  // After a crash.
  void Blink(float seconds);

 private:
  Vec2 Place() const;
  float home_ = NAN;  // its height
  Tween blinking_;
};

}  // namespace game18
