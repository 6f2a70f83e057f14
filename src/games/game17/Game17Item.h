#pragma once
#include "game/kit/GamePiece.h"

namespace game17 {

struct Game17ItemModel {
  int num = 0;  // 0: an empty place
  int color = 0;
};
inline constexpr int kColors = 5;

// A place on the rack, with a weight plate or without. A taken plate leaves its print.
class Game17Item : public GamePiece {
  COMPONENT(Game17Item, GamePiece)
 public:
  Ref<Image> Pic;
  Ref<SceneObject> imageDisable;
  Ref<Text> numTxt, printTxt;
  int num = 0;
  bool isDisable = false;

  void Show(const Game17ItemModel& model);
  void Drop(float delay);
  void Take();
};

}  // namespace game17
