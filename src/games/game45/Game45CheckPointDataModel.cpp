/*
 * Turns the summed records of the rounds into rates.
 */
#include "games/game45/Game45CheckPointDataModel.h"

namespace game45 {

EXPOSE(Game45CheckPointDataModel)

wire::Game45DepthData Game45CheckPointDataModel::GenDepthData() {
  wire::Game45DepthData all = Sum();
  const auto entries = static_cast<float>(all.total());
  // The share of entries that replaced no earlier number: 10 entries with 2 changes give 8 / 10.
  all.set_right_rate(GetDivision(entries - static_cast<float>(all.change_time()), entries));
  all.set_speed(GetDivision(entries, all.play_time()));
  all.set_history_reasoning_rate(
      GetDivision(static_cast<float>(all.grid_count() - all.help_grid_count()), all.play_time()));
  return all;
}

}  // namespace game45
