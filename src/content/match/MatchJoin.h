#pragma once
#include "engine/Engine.h"
#include "ui/Pending.h"

// Takes a ticket for the match that is on, and opens its game. Where there is none left, a way to
// another one opens over the panel.
class MatchJoin {
 public:
  // `joined` runs before the game opens.
  static Pending Ask(Component* owner, Action joined = nullptr);
};
