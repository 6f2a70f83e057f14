/*
 * Lets rings spread on the water for as long as the routine runs, three at a time with a random
 * pause between.
 */
#include "games/game12/Game12EnvManager.h"

#include "engine/motion/Tween.h"
#include "game/kit/Draws.h"

namespace game12 {

EXPOSE(Game12EnvManager, minTime, maxTime)

Routine Game12EnvManager::PlayWaterRipple() {
  constexpr int kAtOnce = 3;
  constexpr float kBright = 0.28f, kSpreading = 2.2f;
  while (true) {
    for (const int which : DrawNumbers(Host().ChildCount(), kAtOnce, Random::Main())) {
      SceneObject& ripple = *Host().Child(which);
      Tween::Scale(ripple, 1, kSpreading).From(0.f).With(Ease::OutQuad);
      Tween::Opacity(ripple, 0, kSpreading).From(kBright);
    }
    // The default pause of at least 2.5 seconds outlasts the 2.2 of a ring, so none is drawn again
    // while it still spreads.
    co_await Seconds(Random::Main().Range(minTime, maxTime));
  }
}

}  // namespace game12
