#pragma once
#include <vector>

#include "engine/Engine.h"

// Moves something along a way, as fast in all its parts, in places seen from its parent's pivot.
// Started by a game it ends with the round, and leaves everything where it is; so what arriving
// means stands behind it:
//
//   if (co_await Travel(rock->Host(), {from, to}, 3)) Land(*rock);   // false: it was destroyed
//
// With `turns` it looks ahead: what it was drawn for is a way to the right.
Routine Travel(SceneObject& traveller, std::vector<Vec2> way, float seconds, bool turns = false);

// What a round is about grows in the middle of the board, and flies to its line once it was read.
Routine Announce(SceneObject& title, Vec2 middle);
