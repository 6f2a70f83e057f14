#pragma once
#include "game/kit/GamePiece.h"
#include "games/game27/Game27Rules.h"

namespace game27 {

// A lotus lantern with a sign in its window.
class Game27Item : public GamePiece {
  COMPONENT(Game27Item, GamePiece)
 public:
  Ref<Image> lamp, petals, sign, signFoot, glow;
  Ref<Text> bgNum, graphNum;  // of the colours, for those who don't tell them apart
  Lantern lantern{};
  bool isTouched = false;
  // The finger that pressed it has left.
  std::function<void(Game27Item&)> onLift;

  // A row of the table of colours.
  struct Tint {
    engine::Color color;
    std::string number;
  };
  void Show(const Lantern& model, const Tint& lampTint, const Tint& signTint);
  // The candle flares up once, and goes out.
  void Flare();
  void OnPointer(PointerEvent& event) override;
};

}  // namespace game27
