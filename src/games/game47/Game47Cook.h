#pragma once
#include <vector>

#include "game/kit/Gesture.h"

namespace game47 {

class Game47Node;

// Shows how a good cook goes on, for the tutorial's finger and for whoever plays by program. He
// knows only the orders that he has read.
class Game47Cook {
 public:
  explicit Game47Cook(Game47Node& kitchen) : kitchen_(kitchen) {}

  void Begin(size_t orders) { isKnown_.assign(orders, false); }
  void ReadAll() { isKnown_.assign(isKnown_.size(), true); }
  // Another order hangs in this place; `isSeen`: in sight of the cook.
  void Change(int menu, bool isSeen) { isKnown_[static_cast<size_t>(menu)] = isSeen; }

  Gesture Next(bool right) const;

 private:
  // What he would make in this pan; below 0: nothing.
  int OrderFor(int pan) const;
  Gesture Fill(int pan) const;

  Game47Node& kitchen_;
  std::vector<bool> isKnown_;
};

}  // namespace game47
