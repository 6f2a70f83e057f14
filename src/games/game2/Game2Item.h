#pragma once
#include "game/kit/GamePiece.h"
#include "games/game2/Game2Rules.h"

namespace game2 {

// A wind toy that turns or stands still.
class Game2Item : public GamePiece {
  COMPONENT(Game2Item, GamePiece)
 public:
  Ref<SceneObject> spinner;
  Ref<Image> icon, light, wind;
  Ref<SceneObject> plate;  // for those who can't tell the colours apart
  Ref<Text> Num;
  Game2ItemRotateType rotateType = Game2ItemRotateType::None;
  bool isAlone = false;

  void Show(const Game2ItemModel& model);
  // A gust: it whirls for a moment.
  void Whirl(float delay);
  void OnFrame() override;

 private:
  float gust_ = 0;  // degrees a second
};

}  // namespace game2
