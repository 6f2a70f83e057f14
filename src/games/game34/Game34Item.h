#pragma once
#include <optional>

#include "game/kit/GamePiece.h"

namespace game34 {

// A butterfly that sits pale in the dusk until it lights up.
class Game34Item : public GamePiece {
  COMPONENT(Game34Item, GamePiece)
 public:
  Ref<Image> halo, lamp, tint, sign;
  Ref<SceneObject> wings, mark;
  // Whether what was done with it was right; empty before.
  std::optional<bool> answer;

  void Show(int) {}
  void Light(const engine::Color& color);
  // Its time is over: a small mark tells of the answer.
  void Rest();
  void Clear();
  // Two beats of the wings.
  void Flutter();

 private:
  void Dim();
};

}  // namespace game34
