#pragma once
#include "game/kit/DragTray.h"
#include "games/game29/Game29Rules.h"

namespace game29 {

// An exhibit. It grows and tilts while it is held.
class Game29Item : public DragPiece {
  COMPONENT(Game29Item, DragPiece)
 public:
  Ref<Image> icon;
  Ref<SceneObject> right, wrong;
  Game29ItemModel model;

  void Show(const Game29ItemModel& item);
  void ChooseResult(bool isRight);
  void OnFrame() override;

 private:
  bool isTilted_ = false;
};

}  // namespace game29
