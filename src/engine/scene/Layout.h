#pragma once
#include "engine/scene/Component.h"

namespace engine {

// What places the children of its object, or fits the object to its content; at most one a scene
// object. `Arrange` runs when something changed and somebody asks for a place, from the top down: a
// layout asks those below what they want before it gives them their sizes.
class Layout : public Component {
  COMPONENT(Layout, Component)
 public:
  virtual void Arrange() = 0;
  // The layout around this one if it looks at what this one wants: a change here counts there, too.
  virtual Layout* Above() const { return nullptr; }
  void OnEnable() override;

 protected:
  // Set by who keeps what it has measured; cleared by the next change at or below this object.
  bool measured_ = false;

 private:
  friend class SceneObject;
  friend class Stage;
  bool pending_ = false;
};

}  // namespace engine
