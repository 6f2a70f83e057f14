#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"
#include "ui/PanelScrollRectCenter.h"

// Scroll views and carousels leave a drag across their direction to those around them. These two
// hand it to others, wherever those are: a list beside its carousel, say. The first direction of
// the finger decides for the whole drag.

class CombinedChildScrollRect : public ScrollView {
  COMPONENT(CombinedChildScrollRect, ScrollView)
 public:
  Optional<ScrollView> parentScroll;
  Optional<PanelScrollRectCenter> panelScrollRect;

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnDisable() override;

 private:
  int lent_ = -1;  // the finger whose drag the others have
};

class CombinedPanelScrollRect : public PanelScrollRectCenter {
  COMPONENT(CombinedPanelScrollRect, PanelScrollRectCenter)
 public:
  Optional<ScrollView> parentScroll;

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnDisable() override;

 private:
  int lent_ = -1;
};
