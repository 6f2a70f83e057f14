#pragma once
#include "game/kit/FillTable.h"
#include "game/kit/GameOf.h"
#include "games/game15/Game15CheckPointDataModel.h"

namespace game15 {

// Fill the picture with glazed tiles.
class Game15Node : public GameOf<Game15CheckPointDataModel> {
  COMPONENT(Game15Node, SingleGameBase)
 public:
  Ref<FillTable> table;

  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void RoundStart() override;
  Gesture Answer(bool right) override { return table->Answer(right); }
  // Its piece counts like the player's own, but is no move.
  void HelpResponse() override;
  void Drop(bool isPlaced);

 private:
  void Judge();
};

}  // namespace game15
