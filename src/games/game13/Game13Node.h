#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game13/Game13CheckPointDataModel.h"
#include "games/game13/Game13Item.h"

namespace game13 {

// Buy the goods on the stall from the cheapest one on.
class Game13Node : public GameOf<Game13CheckPointDataModel> {
  COMPONENT(Game13Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  // What is left to buy, the cheapest first.
  std::vector<Ref<Game13Item>> currentTargetItems;

  void LoadRoundScene() override;
  void TimeUp() override;
  Routine PlaySceneAnimation(bool isEnter, bool isSuccess) override;
  // In the tutorial an empty stall is the end.
  bool IsRoundOver(bool isRightAction) override;
  void Tap(Game13Item& item);
  Gesture Answer(bool right) override;

 private:
  bool isRead_ = false;  // something was bought already
};

}  // namespace game13
