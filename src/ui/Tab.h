#pragma once
#include "engine/Engine.h"
#include "engine/controls/Toggle.h"

// A toggle with a page of its own, which is shown while it is on. In a group of toggles choosing
// one hides the page of the one before.
class Tab : public Toggle {
  COMPONENT(Tab, Toggle)
 public:
  // Else the page of its name in its group.
  Optional<SceneObject> targetPage;
  // Its two pictures appear and vanish at once instead of fading.
  bool isChangeActive = false;

  void OnStart() override;

 private:
  void RefreshActive();
};

// The tabs and their pages:
//
//   <TabGroup>
//     <Group name="tabs" layout="row"><Tab name="week" …/><Tab name="month" …/></Group>
//     <Group name="pages"><Group name="week"> … </Group><Group name="month"> … </Group></Group>
//   </TabGroup>
class TabGroup : public ToggleGroup {
  COMPONENT(TabGroup, ToggleGroup)
 public:
  Optional<SceneObject> pages;
  // What was chosen last.
  Optional<SceneObject> currentActivityPage;
  Optional<Tab> currentSelectTab;
};
