#pragma once
#include "engine/Engine.h"
#include "engine/motion/Tween.h"

namespace game26 {

// What a region of a cloth says: that it is like the sample, and for people who don't tell all
// colours apart the number of its colour.
class Game26Mark : public Component {
  COMPONENT(Game26Mark, Component)
 public:
  Ref<Image> disc;
  Ref<SceneObject> check;
  Ref<Text> num;

  void Show(bool isRight, int color);
};

// A cloth whose regions take their colours one after the other.
class Game26ImageItem : public Component {
  COMPONENT(Game26ImageItem, Component)
 public:
  std::vector<Ref<Image>> Graphs;
  std::vector<Ref<Game26Mark>> marks;

  void OnStart() override;
  // Like that at once, as a sample is.
  void Dye(const std::vector<int>& colors);
  // Region after region, and then what is like the sample.
  Routine Dye(std::vector<int> colors, std::vector<int> sample);
  // Swings on its rod once.
  Tween Wave();

 private:
  bool isDyed_ = false;
};

}  // namespace game26
