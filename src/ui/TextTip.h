#pragma once
#include <string>

#include "engine/Engine.h"

// Explains its element in a small bubble when that is tapped.
class TextTip : public Component {
  COMPONENT(TextTip, Component)
 public:
  Vec2 offset;
  // A text id.
  std::string tipContent;

  void OnStart() override;
};
