#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game33/Game33CheckPointDataModel.h"
#include "games/game33/Game33Item.h"

namespace game33 {

// Find the two true couplets; then the page turns.
class Game33Node : public GameOf<Game33CheckPointDataModel> {
  COMPONENT(Game33Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  std::vector<Ref<SceneObject>> lanterns;  // beside the house, one for each couplet

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  void TimeUp() override;
  void Tap(Game33Item& item);
  Gesture Answer(bool right) override;

 private:
  // It swings, and its light goes on.
  void LightUp(SceneObject& lantern);

  Game33Dealer dealer_;
  int rightNum_ = 0;      // couplets found on this page
  double startTime_ = 0;  // when it lay there
};

}  // namespace game33
