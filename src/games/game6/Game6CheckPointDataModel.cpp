/*
 * Condenses the recorded rounds of game6 into one set of statistics.
 */
#include "games/game6/Game6CheckPointDataModel.h"

#include <algorithm>

namespace game6 {

EXPOSE(Game6CheckPointDataModel)

wire::Game6DepthData Game6CheckPointDataModel::GenDepthData() {
  wire::Game6DepthData all = Sum();
  int most = 0;
  for (const wire::Game6DepthData& round : Records())
    most = std::max(most, round.max_collision_count());
  // The highest count of a single round replaces whatever the sum holds: rounds with 2, 5 and 3
  // report 5.
  all.set_max_collision_count(most);
  all.set_config_time(static_cast<float>(gameConfig->commonConfig.gameTime));
  // Cushions hit in rightly answered rounds, divided by the play time.
  all.set_right_speed_rate(
      GetDivision(static_cast<float>(all.right_round_total_item_count()), all.play_time()));
  all.set_history_right_rate(all.right_speed_rate());
  return all;
}

}  // namespace game6
