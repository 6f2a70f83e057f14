#pragma once
#include <string>

#include "engine/Engine.h"

class GrowBar;

// A value before and after today's training. A row shows as much of it as it has places for.
class TrainResultItem : public Component {
  COMPONENT(TrainResultItem, Component)
 public:
  Optional<Text> curValueTxt, changeValueTxt, percentValueText;
  Optional<SceneObject> upMark, unchangeMark;
  Optional<GrowBar> progressImg;

  // The number rolls and the bar grows from what was there before. `progress` is the part of the
  // bar that is full; where it isn't known, the value itself in hundredths.
  void Init(float oldValue, float newValue, float progress = 0);
  void ShowValue(float value);
  // Not trained today: what the user has, pale.
  void ShowUntrained(float progress);

  // "+3.10", "+0.00" or "-0.50".
  static std::string Change(float oldValue, float newValue);
  // "+12%", "0%" or "−3%"; nothing without an old value.
  static std::string Percent(float oldValue, float newValue);
};
