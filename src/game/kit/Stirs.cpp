/*
 * Turns its part on and lets it hop, both scaled by the strength given.
 */
#include "game/kit/Stirs.h"

#include "engine/motion/Tween.h"

EXPOSE(Stirs, turn, hop)

void Stirs::Stir(float strength) {
  constexpr float kTurns = 0.9f, kUp = 0.14f, kDown = 0.2f;
  SceneObject& part = Host();
  if (turn != 0)
    Tween::Angles(part, {0, 0, part.Angles().z + turn * strength}, kTurns).With(Ease::OutCubic);
  if (hop == 0) return;
  // Kept from the first hop on: a later one may begin in mid-air, and would take that height for
  // the ground.
  if (!ground_) ground_ = part.Offset();
  Tween::Offset(part, *ground_ + Vec2{0, hop * strength}, kUp)
      .With(Ease::OutQuad)
      .Then(Tween::Offset(part, *ground_, kDown).With(Ease::InQuad));
}
