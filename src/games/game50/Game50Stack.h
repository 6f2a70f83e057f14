#pragma once
#include <vector>

#include "engine/Engine.h"
#include "games/game50/BlockView.h"

namespace game50 {

// Blocks on top of each other. Only what can be seen of them is there, from the farthest to the
// nearest.
class Game50Stack : public Component {
  COMPONENT(Game50Stack, Component)
 public:
  // Blocks by their middles, as seen from the middle of this object.
  void Show(const std::vector<Vec3>& blocks, float edge, engine::Color color);
  // However they are turned, they stay in the middle.
  void SetTurn(float degrees);
  // Blocks that are spoken of have another colour; in the order of `Show`.
  void Light(const std::vector<bool>& isLit);
  const BlockView& View() const { return view_; }
  float Edge() const { return edge_; }

 private:
  struct Side {
    Vec3 normal, right, up;
    Ref<Image> image;
  };
  struct Block {
    Vec3 middle;
    size_t index = 0;
    Ref<SceneObject> holder;
    std::vector<Side> sides;
  };

  BlockView view_;
  std::vector<Vec3> places_;
  float edge_ = 0;
  engine::Color color_;
  std::vector<bool> isLit_;
  std::vector<Block> blocks_;
};

}  // namespace game50
