#pragma once
#include "engine/Engine.h"
#include "engine/controls/ScrollView.h"

// Lets the list of its object's scroll view go round without end: while no finger holds it, items
// that leave one end come back at the other. It needs four items and twice the length of the view.
class ScrollRectCircle : public Component {
  COMPONENT(ScrollRectCircle, Component)
 public:
  // Of the scroll position: beyond it an item changes sides.
  Vec2 limitPosition{0.2f, 0.8f};
  // Else that of its own object.
  Optional<ScrollView> scrollRect;
  bool isDraging = false;

  void OnWake() override;
  void OnAnimate() override;
};
