#include "game/kit/Runner.h"

Routine Run(SceneObject& runner, Ref<CellBoard> board, Vec2 cell, Vec2 step, float secondsACell,
            std::function<Vec2(Vec2 cell, Vec2 step)> wayOn) {
  double left = Clock::Time();  // the cell
  while (step.Length() > 0) {
    float part = static_cast<float>(Clock::Time() - left) / secondsACell;
    // A slow frame may cross several cells, and each of them is asked.
    for (; part >= 1 && step.Length() > 0; --part) {
      left += secondsACell;
      cell = cell + step;
      step = wayOn(cell, step);
    }
    runner.SetPosition(board->PlaceAt(cell + step * part));
    if (step.Length() > 0) co_await NextFrame();
  }
}
