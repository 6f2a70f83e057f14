#pragma once
#include "game/kit/DragTray.h"

namespace game26 {

// A dye plant: on the palette, under the finger or in a slot.
class Game26ChooseItem : public DragPiece {
  COMPONENT(Game26ChooseItem, DragPiece)
 public:
  Ref<Image> itemSprit;
  int plant = 0;

  void Show(int model);
};

}  // namespace game26
