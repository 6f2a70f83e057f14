#pragma once
#include "engine/Engine.h"

// Keeps the text of its object from breaking its lines at spaces.
class TextNonBreakingSpace : public Component {
  COMPONENT(TextNonBreakingSpace, Component)
 public:
  static constexpr const char* no_breaking_space = "\u00A0";

  void OnEnable() override { OnAnimate(); }
  void OnAnimate() override;
};
