/*
 * Lights up num randomly drawn children of its object every playTime seconds, and stops for good
 * once there are no more children than num.
 */
#include "games/game53/Game53StarGroup.h"

#include "engine/motion/Tween.h"
#include "game/kit/Draws.h"

namespace game53 {

EXPOSE(Game53StarGroup, num, playTime)

Routine Game53StarGroup::LoopPlay() {
  while (num < Host().ChildCount()) {
    for (const int star : DrawNumbers(Host().ChildCount(), num, Random::Main())) {
      Tween::Opacity(*Host().Child(star), 1, playTime / 3).PingPong(1);
      Tween::Scale(*Host().Child(star), 1.5f, playTime / 3).PingPong(1);
    }
    co_await Seconds(playTime);
  }
}

}  // namespace game53
