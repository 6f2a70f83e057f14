/*
 * Turns the summed counts of the rounds into rates: right taps among all taps, seconds against
 * refreshes, and right taps per second.
 */
#include "games/game43/Game43CheckPointDataModel.h"

#include <algorithm>

namespace game43 {

EXPOSE(Game43CheckPointDataModel)

wire::Game43DepthData Game43CheckPointDataModel::GenDepthData() {
  wire::Game43DepthData all = Sum();
  const auto rights = static_cast<float>(all.right_count());
  const float seconds = GetDivision(playTime, 1);
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(all.wrong_count())));
  // One refresh is left out: 5 give a divisor of 4, while 0 and 1 both give 0.
  all.set_average_time(
      GetDivision(seconds, static_cast<float>(std::max(all.refresh_count() - 1, 0))));
  all.set_history_effectiveness(GetDivision(rights, seconds));
  return all;
}

}  // namespace game43
