#pragma once
#include "game/ready/GameReadyNode.h"

// The part of the ready page that shows how the user stands in the game, another one for each kind
// of play. The page makes it from the template of its name in `GameReadyNode/Prefab`, which may lie
// in a room below.
class GameReadyInfoPnl : public Component {
  COMPONENT(GameReadyInfoPnl, Component)
 public:
  // Set by the page before anything else is called.
  Optional<GameReadyNode> readyNode;

  // The server has answered. Relax games have no such answer: there it is called on opening.
  virtual void RefreshData(GameReadyDataModel&) {}
  // The play button of a relax game was tapped.
  virtual void PlayGame() {}

 protected:
  // It grows from the one that stands there; the first one is no news, and none is no 0.
  static void ShowScore(const Ref<Text>& text, int score);
};
