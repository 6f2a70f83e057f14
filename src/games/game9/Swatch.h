#pragma once
#include "engine/Engine.h"

namespace game9 {

// One of the colour cards that are fanned out at the lower edge.
class Swatch : public Component {
  COMPONENT(Swatch, Component)
 public:
  Ref<Image> paint;

  // It slides out for a moment and is painted.
  void Take(const engine::Color& ink);
  void Clear();
};

}  // namespace game9
