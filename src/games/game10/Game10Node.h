#pragma once
#include <vector>

#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game10/Game10CheckPointDataModel.h"
#include "games/game10/Game10Item.h"

namespace game10 {

// See the parasols open, follow the beach as it turns, and open them again in the right order.
class Game10Node : public GameOf<Game10CheckPointDataModel> {
  COMPONENT(Game10Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  // The turn of the last one that was found.
  int currentIndex = -1;

  void LoadRoundScene() override;
  void RoundStart() override;
  void Tap(Game10Item& item);
  void CountTouch();
  // The first mistake ends it, but not in the tutorial.
  bool IsRoundOver(bool isRightAction) override;
  // After a mistake all parasols are seen once more.
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  Gesture Answer(bool right) override;
  void RequestHelp() override;

 private:
  Routine CreateTarget();
  Routine ShowOrder();
  // What this board asks for, beginning with the colour that opened first.
  void ShowTask();
  Game10Item* Waiting(int turn) const;
  float SinceStart() const;

  std::vector<int> opening_;
  double startedAt_ = 0;
};

}  // namespace game10
