#pragma once
#include "engine/Engine.h"
#include "engine/controls/Toggle.h"

// A toggle with a page of its own, which is shown while it is on. In a `TabGroup` (or any other
// group of toggles) choosing one hides the page of the one before.
class Tab : public Toggle {
  COMPONENT(Tab, Toggle)
 public:
  Optional<SceneObject> targetPage;
  // Its two pictures appear and vanish at once instead of fading.
  bool isChangeActive = false;

  void OnStart() override;

 private:
  void RefreshActive();
};

// Remembers what was chosen last.
class TabGroup : public ToggleGroup {
  COMPONENT(TabGroup, ToggleGroup)
 public:
  Optional<SceneObject> currentActivityPage;
  Optional<Tab> currentSelectTab;
};
