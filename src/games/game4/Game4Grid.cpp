/*
 * Shows the state of one seat by switching its images, and plays the turn to the coloured back at
 * the end.
 */
#include "games/game4/Game4Grid.h"

#include "engine/motion/Tween.h"
#include "game/kit/SingleGameBase.h"

namespace game4 {

EXPOSE(Game4Grid, normal, select, locks, back)

void Game4Grid::Show(int cell) {}

void Game4Grid::SetState(GRIDSTATE state) {
  const bool isRaised = state == GRIDSTATE::SELECT;
  // Only a real change starts the rise; a refresh of the whole board leaves raised cards still.
  if (isRaised != select->Host().IsActive()) {
    select->SetActive(isRaised);
    if (isRaised) Tween::Offset(select->Host(), {}, 0.12f).From(Vec2{0, -34}).With(Ease::OutBack);
  }
  normal->SetActive(state == GRIDSTATE::UNSELECT);
  locks->SetActive(state == GRIDSTATE::DISBALE);
}

void Game4Grid::SetPressed(bool isPressed) { Tween::Scale(Host(), isPressed ? 0.86f : 1, 0.08f); }

Routine Game4Grid::Turn(engine::Color color, float delay) {
  constexpr float kHalf = 0.13f;
  // The caller starts all cards together; this delay alone makes the wave.
  co_await Seconds(delay);
  co_await Tween::Scale(Host(), Vec2{0.04f, 1.06f}, kHalf).With(Ease::InQuad);
  // The images are swapped while the card is 4% wide, so the change is hardly seen.
  for (Image* side : {&*normal, &*select, &*locks}) side->SetActive(false);
  back->SetColor(color);
  back->SetActive(true);
  co_await Tween::Scale(Host(), Vec2{1, 1}, kHalf).With(Ease::OutQuad);
}

}  // namespace game4
