#pragma once
#include <vector>

#include "engine/Engine.h"

// The bar under a row of tabs (or beside a column of them): it slides to the one that is tapped.
// In templates `slider` stands beside the group `targetItems`, whose children are the tabs.
class BarSlide : public Component {
  COMPONENT(BarSlide, Component)
 public:
  Ref<SceneObject> slider;
  bool horizontal = false, vertical = false;
  // Begins at the item that is on.
  bool isSetDefaultPos = true;
  float slideTime = 0.3f;
  std::vector<Ref<SceneObject>> targetItems;

  // Without an item the bar vanishes.
  void PlaySlide(SceneObject* go);
  // Items that come later slide the bar only by `PlaySlide`.
  void AddTargetItem(SceneObject* target);
  void SetTargetItemList(std::vector<Ref<SceneObject>> targetList);

  void OnStart() override;

 private:
  Vec2 PlaceFor(const SceneObject& item) const;
};
