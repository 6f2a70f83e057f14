#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game36/Game36CheckPointDataModel.h"
#include "games/game36/Game36Item.h"

namespace game36 {

// Touch the numbers in their order while the eyes rest on the owl.
class Game36Node : public GameOf<Game36CheckPointDataModel> {
  COMPONENT(Game36Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> owl, eyes;
  Ref<Text> titleCa;  // says what to do, and flies to the line over the board

  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void Tap(Game36Item& item);
  Gesture Answer(bool right) override;
  const Game36Checker& Checker() const { return checker_; }

 private:
  Routine ShowTitle();
  void Blink();
  // Shuts its eyes and hops.
  void Rejoice();

  Game36Checker checker_;
};

}  // namespace game36
