/*
 * Writes the seconds as a number; at 2 or less the clock also shrinks back from 1.25 times its
 * size.
 */
#include "games/game3/Game3Timer.h"

#include "engine/motion/Tween.h"

namespace game3 {

EXPOSE(Game3Timer, num, Show)

void Game3Timer::Show(int seconds) {
  HOTFIX(seconds);
  num->SetText(std::to_string(seconds));
  if (seconds <= 2) Tween::Scale(Host(), 1, 0.4f).From(1.25f).With(Ease::OutQuad);
}

}  // namespace game3
