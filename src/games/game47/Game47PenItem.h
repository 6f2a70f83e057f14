#pragma once
#include "game/kit/GamePiece.h"
#include "games/game47/Game47Rules.h"

namespace game47 {

// A pan with its bar and its button.
class Game47PenItem : public Component {
  COMPONENT(Game47PenItem, Component)
 public:
  Ref<GamePiece> penBody, btnFire;
  Ref<SceneObject> chosen, ready, penClosed, foods, penFailed, smoke;
  Ref<Image> timeImage, fireFace, sign;
  Ref<Text> fireTxt;

  Game47Pen pen;
  int menu = -1;  // the order that it has just served

  // Its looks, after whatever has happened.
  void SetPenByStatus(bool isSelected);
  void AddFood(int id);
  // The dish flies there.
  void Serve(Vec2 world);
  void OnFrame() override;

 private:
  void Puff(bool isBurning);

  double nextPuff_ = 0;
};

}  // namespace game47
