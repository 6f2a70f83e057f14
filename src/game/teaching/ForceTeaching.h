// Only scripts use this; the app's own tutorials are a `BaseTeaching`.
#pragma once
#include <vector>

#include "engine/Engine.h"

// Darkens all but one place, which waits to be tapped.
class ForceTeaching : public Component {
  COMPONENT(ForceTeaching, Component)
 public:
  std::vector<Ref<SceneObject>> masks;  // above the place, left of it, below it, right of it
  Ref<SceneObject> Option;              // the place itself
  Action callBack;

  void ShowOption(SceneObject& target, Action callback);
  // In the mask's own units, from its middle.
  void ShowOption(Vec3 size, Vec3 position, Action callback);
  void Close() { SetActive(false); }
  void OnSkip();

  void OnWake() override;
};
