#pragma once
#include "game/kit/FillGame.h"
#include "games/game15/Game15CheckPointDataModel.h"

namespace game15 {

// Fill the picture with glazed tiles.
class Game15Node : public FillGame<Game15CheckPointDataModel> {
  COMPONENT(Game15Node, SingleGameBase)
 public:
  void LoadRoundScene() override;
  // Its piece counts like the player's own, but is no move.
  void HelpResponse() override;
  void Drop(bool isPlaced);

 private:
  Routine ShowUnfinished() override {
    table->SetFinished(true);
    return SolutionSeen();
  }
  void Judge();
};

}  // namespace game15
