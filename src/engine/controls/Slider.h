#pragma once
#include "engine/controls/Control.h"

namespace engine {

// A value between two ends, shown by the length of `fill` and the place of `handle`, both children
// of the track. A tap sets it, too. In a scroll view a finger that moves across the slider scrolls.
class Slider : public Control {
  COMPONENT(Slider, Control)
 public:
  Event<float> onChanged;
  Event<> onDone;  // the finger has let go

  float Value() const { return value; }
  void SetValue(float value, bool tell = true);
  void SetRange(float low, float high);
  float Low() const { return low; }
  float High() const { return high; }

  unsigned Handles() const override { return kPress | kRelease | kBeginDrag | kDrag | kEndDrag; }
  void OnPointer(PointerEvent& event) override;
  void Changed() override;

 private:
  // The value at a place in the world.
  float ValueAt(Vec2 position) const;
  float Fit(float value) const;
  void Show();

  float low = 0, high = 1, value = 0;
  bool whole = false;     // only whole numbers
  bool vertical = false;  // from the bottom up
  Optional<SceneObject> fill, handle;

  float grip_ = 0;  // from the finger to the middle of the handle
  bool waits_ = false;
};

}  // namespace engine
