#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/motion/Tween.h"

namespace game9 {

// A colour card with a word on it.
class Topic : public Component {
  COMPONENT(Topic, Component)
 public:
  Ref<Image> card;
  Ref<Text> ProplemTxt;
  Ref<Text> label;

  void SetText(const std::string& text);
  void SetColor(const engine::Color& ink);  // on white again
  // Turned edgewise it can't be seen: so cards come and go.
  Tween Show();
  Tween Hide();
  // The whole card takes the colour of its ink, and the word is white.
  void Flash();
};

}  // namespace game9
