#pragma once
#include "game/kit/DragTray.h"
#include "games/game29/Game29Rules.h"

namespace game29 {

// An exhibit. It tilts while it is held, in its full size.
class Game29Item : public DragPiece {
  COMPONENT(Game29Item, DragPiece)
 public:
  Ref<Image> icon;
  Ref<SceneObject> right, wrong;
  Game29ItemModel model;

  void Show(const Game29ItemModel& item);
  void ChooseResult(bool isRight);
  // Where several share a shelf.
  void Resize(float scale);
  void OnFrame() override;

 private:
  bool isTilted_ = false;
};

}  // namespace game29
