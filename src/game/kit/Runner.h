#pragma once
#include <functional>

#include "game/kit/CellBoard.h"

// Runs from the middle of one cell to that of the next, as fast everywhere, and asks on each
// arrival for the way on: whatever has changed by then counts. Cells and steps are those of
// `CellBoard::PlaceAt`: x counts columns, y rows downwards. Without a step it has arrived for good.
//
//   co_await Run(ball, board, {0, 4}, {1, 0}, 0.14f, [&](Vec2 cell, Vec2 step) { return step; });
//
// Started by a game it ends with the round, as `Travel` does.
Routine Run(SceneObject& runner, Ref<CellBoard> board, Vec2 cell, Vec2 step, float secondsACell,
            std::function<Vec2(Vec2 cell, Vec2 step)> wayOn);
