#pragma once
#include <vector>

#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"

// Full-width pages in the scroll view of its object: after a drag the nearest page comes to rest,
// its number is told and its dot is switched on. The mouse wheel turns one page. They lie in a row.
class PageView : public Component {
  COMPONENT(PageView, Component)
 public:
  Callback<int> OnPageChanged;
  // The page strip; else the content of the scroll view.
  Optional<SceneObject> content;
  // Of the easing: it ends after 1 / `smooting` seconds.
  float smooting = 4;
  // How much of the drag's way is added when it ends.
  float sensitivity = 0;
  // Its children are the toggles of the pages.
  Optional<SceneObject> toggleList;

  void SetPageIndex(int index);
  // Switches the dot on.
  void GetIndex(int index);

  unsigned Handles() const override { return kWheel; }
  void OnPointer(PointerEvent& event) override;
  void OnStart() override;
  void OnAnimate() override;

 private:
  std::vector<float> Places() const;
  void Settle(float wanted, int pagesOn = 0);

  Ref<ScrollView> rect;
  int currentPageIndex = -1;
  float targethorizontal = 0, startDragHorizontal = 0, startTime = 0;
  bool isDrag = false, stopMove = true;
};
