#pragma once
#include "game/kit/GamePiece.h"

namespace game24 {

struct Game24ItemModel {
  int num = 0;
  SpriteRef part;
};

// A part of the picture, with its number; the missing one can't be seen.
class Game24Item : public GamePiece {
  COMPONENT(Game24Item, GamePiece)
 public:
  Ref<Image> icon;
  Ref<SceneObject> chip;
  Ref<Text> numText;

  void Show(const Game24ItemModel& model);
  // Chosen for help.
  void SetChosen(bool isChosen);
  // The picture is whole again: grows until it meets its neighbours, which are so far away.
  void Join(float distance);
};

}  // namespace game24
