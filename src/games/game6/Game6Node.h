#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game6/DSContrl.h"
#include "games/game6/Game6CheckPointDataModel.h"

namespace game6 {

// Remember the cushions, follow the ball in your mind, and say where it drops.
class Game6Node : public GameOf<Game6CheckPointDataModel> {
  COMPONENT(Game6Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  Ref<SceneObject> rail;
  // For learners the ball's way over the cushions lights up until it rolls.
  bool showsWay = false;

  void LoadRoundScene() override;
  void RoundStart() override;
  void Tap(DSContrl& cell);
  // The cushions are seen once more.
  void HelpResponse() override;
  // After a right answer all pockets flash, round the table.
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  float GetDepthEvalEfficency() override;

 private:
  Routine ShowEjection();
  Routine Shoot(int selected);
  Routine Roll(SceneObject& runner, float secondsACell);
  Vec2 Arrive(Vec2 at, Vec2 step);
  void ShowWay();
  void HideWay();
  void RecordTime();
  // Of a ball that nobody shot.
  void ShowAnswer();
  void ShowCushions(bool isShown, float seconds);
  DSContrl& Cell(int index) const { return board->All<DSContrl>()[static_cast<size_t>(index)]; }

  Game6Pass pass_;
  Ref<SceneObject> way_;  // the ball and its trail
  Routine lighting_;
  DIR direction_ = DIR::NONE;
  int hits_ = 0, selected_ = -1;
  double startRoundTime_ = 0;
};

}  // namespace game6
