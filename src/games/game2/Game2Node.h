/*
 * Holds the scene's board of wind toys and the answer that taps on it are judged by.
 */
#pragma once
#include "game/kit/CellBoard.h"
#include "game/kit/GameOf.h"
#include "games/game2/Game2CheckPointDataModel.h"
#include "games/game2/Game2Item.h"

namespace game2 {

// Find the wind toy that has no twin.
class Game2Node : public GameOf<Game2CheckPointDataModel> {
  COMPONENT(Game2Node, SingleGameBase)
 public:
  Ref<CellBoard> board;
  // Refers to an icon of the current screen, so LoadRoundScene() has to set it anew.
  Optional<Game2Item> rightItem;

  void LoadRoundScene() override;
  void TimeUp() override;
  void Tap(Game2Item& item);
  Gesture Answer(bool right) override;

 private:
  void Blow(const Game2Item& from);
};

}  // namespace game2
