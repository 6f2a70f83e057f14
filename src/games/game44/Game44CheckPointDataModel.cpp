/*
 * Turns the sums over solved boards into two speeds and a rate.
 */
#include "games/game44/Game44CheckPointDataModel.h"

namespace game44 {

EXPOSE(Game44CheckPointDataModel)

wire::Game44DepthData Game44CheckPointDataModel::GenDepthData() {
  wire::Game44DepthData all = Sum();
  const auto total = static_cast<float>(all.total_count());
  const auto grids = static_cast<float>(all.grid_count());
  all.set_estimated_speed(GetDivision(total, all.play_time()));
  // Blanks against numbers put in: 6 blanks done in 8 goes give 0.75.
  all.set_right_rate(GetDivision(grids, total));
  all.set_history_reasoning_rate(GetDivision(grids, all.play_time()));
  return all;
}

}  // namespace game44
