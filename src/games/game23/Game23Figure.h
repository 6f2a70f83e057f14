#pragma once
#include <string>

#include "engine/Engine.h"

namespace game23 {

// The hare or the fox: it hops as it is moved, and looks where it goes.
class Game23Figure : public Component {
  COMPONENT(Game23Figure, Component)
 public:
  std::string kind;  // its pictures begin with that
  Ref<SceneObject> body;
  Ref<Image> picture;
  Optional<SceneObject> help;  // shown while it is held

  // That way as the player sees it, y up.
  void Face(Vec2 seen);
  void Win();
  void Lose();
  void OnFrame() override;

 private:
  void Show(const char* side);

  std::string shown_;
  Vec2 last_;
  float way_ = 0;
};

}  // namespace game23
