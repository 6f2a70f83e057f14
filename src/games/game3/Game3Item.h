#pragma once
#include "game/kit/GamePiece.h"
#include "games/game3/Game3Rules.h"

namespace game3 {

// A thing on its white tile, in a locker or out of its bag.
class Game3Item : public GamePiece {
  COMPONENT(Game3Item, GamePiece)
 public:
  Ref<Image> icon, light, plate;
  Ref<Text> Num;

  // `number` is that of its colour.
  void Show(const Game3ItemModel& model, int number);
  void ChangeColor(const Game3ItemModel& model, int number, float seconds);
  void ShowWrong();
};

}  // namespace game3
