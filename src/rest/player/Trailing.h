#pragma once
#include <vector>

#include "engine/Engine.h"

// Specks of light that follow a finger over this picture.
class Trailing : public Component {
  COMPONENT(Trailing, Component)
 public:
  // The pattern of a speck.
  Ref<SceneObject> item;
  // Something was drawn since the last tap.
  bool isDrog = false;

  void OnStart() override;

 private:
  void Draw(Vec2 position);
  std::vector<Ref<SceneObject>> items;
};
