#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

// A bar that grows to its value from what it shows, in the time in which a number rolls. It is the
// track itself, with the bar inside.
//
//   <Use name="memoryBar" template="Prefab/Common/GrowBar" width="400" tint="memory"/>
//
//   memoryBar->Grow(0.7f);
class GrowBar : public Image {
  COMPONENT(GrowBar, Image)
 public:
  Ref<Image> bar;
  // A style that has a colour; without one the bar has the app's own gradient.
  std::string tint;
  bool isUpright = false;

  // From 0 to 1.
  void Grow(float part);
  // At once.
  void SetPart(float part);
  float Part() const { return part_; }
  // In place of the gradient or of `tint`.
  void SetTint(const Color& color);

  void OnWake() override;

 private:
  void Show(float part);
  float part_ = 0;
  Tween growing_;
};
