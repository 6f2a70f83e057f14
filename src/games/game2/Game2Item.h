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
  Game2ItemRotateType rotateType = Game2ItemRotateType::None;
  bool isAlone = false;

  void Show(const Game2ItemModel& model);
  void OnFrame() override;
};

}  // namespace game2
