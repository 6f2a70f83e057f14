/*
 * Turns a part of the time into a part of the way: Eased picks a curve and its direction from the
 * number of the ease, and In and Bounce supply the curves.
 */
#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

float Bounce(float t) {
  constexpr float kHeight = 7.5625f, kWidth = 2.75f;
  if (t < 1 / kWidth) return kHeight * t * t;
  const float middle = t < 2 / kWidth ? 1.5f : t < 2.5f / kWidth ? 2.25f : 2.625f;
  const float ground = t < 2 / kWidth ? 0.75f : t < 2.5f / kWidth ? 0.9375f : 0.984375f;
  t -= middle / kWidth;
  return kHeight * t * t + ground;
}

// The shapes that begin slowly; the others are these turned round.
float In(int shape, float t) {
  constexpr float kBeyond = 1.70158f;
  switch (shape) {
    case 0:
      return t * t;
    case 1:
      return t * t * t;
    case 2:
      return t * t * ((kBeyond + 1) * t - kBeyond);
    case 3:
      return -std::exp2(10 * t - 10) *
             std::sin((10 * t - 10.75f) * 2 / 3 * std::numbers::pi_v<float>);
    default:
      return 1 - Bounce(1 - t);
  }
}

}  // namespace

float Eased(Ease ease, float t) {
  // Makes the ends exact: at 0 the elastic curve itself gives about -0.0005.
  if (t <= 0) return 0;
  if (t >= 1) return 1;
  if (ease == Ease::Linear) return t;
  // Relies on the order in Ease: after Linear come threes of In, Out, InOut. OutBack is 8: index
  // 7, shape 2, remainder 1.
  const int index = static_cast<int>(ease) - 1, shape = index / 3;
  if (index % 3 == 0) return In(shape, t);
  if (index % 3 == 1) return 1 - In(shape, 1 - t);
  return t < 0.5f ? In(shape, 2 * t) / 2 : 1 - In(shape, 2 - 2 * t) / 2;
}

}  // namespace engine
