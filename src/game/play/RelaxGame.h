#pragma once
#include "game/kit/SingleGameBase.h"

// A game to rest with: without levels, rounds, clock and score. Its one round begins with the game,
// begins anew when the player wants that, and ends with the game.
class RelaxGame : public SingleGameBase {
  COMPONENT(RelaxGame, SingleGameBase)
 public:
  // What was chosen on the page before: a row of "Game{N}DataConfig"; the first one if there is
  // none of that id.
  JsonData Chosen();
};
