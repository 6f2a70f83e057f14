#pragma once
#include "engine/controls/Control.h"

namespace engine {

// A value between two ends, shown by the width of `fill` and the place of `handle`.
class Slider : public Control {
  COMPONENT(Slider, Control)
 public:
  Event<float> onChanged;

  float Value() const { return value; }
  void SetValue(float value, bool tell = true);
  void SetRange(float low, float high);
  float Low() const { return low; }
  float High() const { return high; }

  unsigned Handles() const override { return kPress | kRelease | kBeginDrag | kDrag | kEndDrag; }
  void OnPointer(PointerEvent& event) override;
  void Changed() override;

 private:
  float low = 0, high = 1, value = 0;
  bool whole = false;     // only whole numbers
  bool vertical = false;  // from the bottom up
  Optional<SceneObject> fill, handle;
};

}  // namespace engine
