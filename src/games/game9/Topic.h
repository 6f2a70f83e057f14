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
  // Cards come from the right and go to the left, so that also one like the last is a new one.
  void Await();
  Tween Show();
  Tween Hide();
  // The whole card takes the colour of its ink, and the word is white.
  void Flash();

 private:
  Vec2 Aside(float boards) const;
};

}  // namespace game9
