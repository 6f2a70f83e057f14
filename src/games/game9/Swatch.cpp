/*
 * Tints one card of the fan: Take paints it after a short delay while it swells and shrinks back,
 * Clear fades it to a translucent white.
 */
#include "games/game9/Swatch.h"

#include "engine/motion/Tween.h"

namespace game9 {

EXPOSE(Swatch, paint)

void Swatch::Take(const engine::Color& ink) {
  constexpr float kAfter = 0.1f, kOut = 1.08f;
  Tween::Tint(*paint, ink, 0.15f).Delay(kAfter);
  Tween::Scale(Host(), kOut, 0.13f).From(1.f).Delay(kAfter).With(Ease::OutQuad).PingPong(1);
}

void Swatch::Clear() { Tween::Tint(*paint, {1, 1, 1, 0.42f}, 0.2f); }

}  // namespace game9
