#pragma once
#include "engine/Engine.h"
#include "ui/Pending.h"

// Asks for a way into the match that is on, and opens its game.
class MatchJoin {
 public:
  struct Refused {
    // No try is left. Whether the match was shared already comes along.
    std::function<void(bool hasShared)> spent;
    const char* lowValue;  // a text id
    // There is no match now, or its game is another one.
    Action closed;
  };
  // `joined` runs before the game opens.
  static Pending Ask(Component* owner, Refused refused, Action joined = nullptr);
};
