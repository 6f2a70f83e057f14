#pragma once
#include <optional>

#include "engine/Engine.h"

// One thing of a game's scene that answers each right answer, and three times as much the target:
// a drum or a windmill turns on, a fish hops. In a quick run it hardly comes to rest.
//
//   <Image name="drum" sprite="drum" bottom="32"><With><Stirs turn="-140"/></With></Image>
class Stirs : public Component {
  COMPONENT(Stirs, Component)
 public:
  float turn = 0;  // degrees
  float hop = 0;   // up

  void Stir(float strength);

 private:
  std::optional<Vec2> ground_;
};
