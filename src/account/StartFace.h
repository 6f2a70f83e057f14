#pragma once
#include "engine/Engine.h"

// What people see while the app starts and signs them in. When the login page's controls come
// instead, the mark moves to its place among them and the rest fades.
class StartFace : public Component {
  COMPONENT(StartFace, Component)
 public:
  Ref<SceneObject> mark;

  // `place` is the same mark, in its place.
  void GoTo(SceneObject& place);
};
