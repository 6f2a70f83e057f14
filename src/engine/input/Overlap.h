#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// A box that notices others of its kind: `OnOverlapEnter` and `OnOverlapExit` tell all components
// of both objects, after a fixed step, turned boxes included. A box that is hidden or destroyed
// goes without a word.
class Overlap : public Component {
  COMPONENT(Overlap, Component)
 public:
  Vec2 size;   // 0: as large as the object
  Vec2 shift;  // from the object's middle

  void OnEnable() override;
  void OnDisable() override;
  // Called after each fixed step: `Stage::Outside().overlaps`. The first box sees to that.
  static void Step();

 private:
  struct Shape;

  std::vector<Ref<Overlap>> touched_;
};

}  // namespace engine
