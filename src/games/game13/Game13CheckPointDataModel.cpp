/*
 * Sums up the statistics with whole seconds: six right in 12.9 seconds count as 6 / 12 = 0.5. The
 * time must be set first, as the rate reads it back.
 */
#include "games/game13/Game13CheckPointDataModel.h"

#include <cmath>

#include "game/SingleGamePlayer.h"

namespace game13 {

EXPOSE(Game13CheckPointDataModel)

wire::Game13DepthData Game13CheckPointDataModel::GenDepthData() {
  wire::Game13DepthData all = Sum();
  all.set_play_time(std::trunc(playTime));
  all.set_right_speed_rate(
      GetDivision(static_cast<float>(Player().currentRightCount), all.play_time()));
  all.set_history_right_efficiency(all.right_speed_rate());
  return all;
}

}  // namespace game13
