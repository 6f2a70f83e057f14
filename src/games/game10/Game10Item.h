#pragma once
#include "game/kit/GamePiece.h"
#include "games/game10/Game10Rules.h"

namespace game10 {

// A place on the beach, perhaps with a parasol.
class Game10Item : public GamePiece {
  COMPONENT(Game10Item, GamePiece)
 public:
  Ref<Image> parasol;
  // Tells the colours apart for those who don't.
  Ref<SceneObject> sign;
  Ref<Text> Num;
  // Its place in the order of the taps; -1 without a parasol.
  int index = -1;
  bool isBlue = false;
  // To be tapped still.
  bool isTarget = false;

  void Show(const Game10ItemModel& model);
  void SetOpen(bool isOpen, float delay = 0);

  void OnPointer(PointerEvent& event) override;

  static constexpr float kOpening = 0.25f;  // seconds until a parasol stands or is folded
};

}  // namespace game10
