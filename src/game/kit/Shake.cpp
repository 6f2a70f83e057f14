/*
 * Chains six equal moves that end in the place: with far 12 the offsets are 12, -12, 12, -12, 12,
 * 0.
 */
#include "game/kit/Shake.h"

using engine::Tween;
using engine::Vec2;

Tween Shake(engine::SceneObject& piece, Vec2 place, float far, float seconds) {
  const float step = seconds / 6;
  Tween shake = Tween::Position(piece, place + Vec2{far, 0}, step);
  for (const float side : {-1.f, 1.f, -1.f, 1.f, 0.f})
    shake.Then(Tween::Position(piece, place + Vec2{side * far, 0}, step));
  return shake;
}
