#pragma once
#include "engine/Engine.h"

// Spreads a dark sheet over the whole canvas and beyond, however small its parent is; what lies on
// it stays where it is.
class MaskSize : public Component {
  COMPONENT(MaskSize, Component)
 public:
  // Its children move along.
  bool isBackGround = false;
  void OnWake() override;
};
