#pragma once
#include "engine/scene/Component.h"

namespace engine {

// What places the children of its object, or fits the object to its content. `Arrange` runs when
// something changed and somebody asks for a place, deepest objects first; at most one a scene
// object.
class Layout : public Component {
  COMPONENT(Layout, Component)
 public:
  virtual void Arrange() = 0;
  void OnEnable() override;

 private:
  friend class SceneObject;
  friend class Stage;
  bool pending_ = false;
};

}  // namespace engine
