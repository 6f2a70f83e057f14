/*
 * Derives two figures from the summed rounds: play time per grid, and cells settled in a single
 * change per unit of play time.
 */
#include "games/game20/Game20CheckPointDataModel.h"

namespace game20 {

EXPOSE(Game20CheckPointDataModel)

wire::Game20DepthData Game20CheckPointDataModel::GenDepthData() {
  wire::Game20DepthData all = Sum();
  all.set_average_right_time(GetDivision(all.play_time(), static_cast<float>(all.grid_count())));
  all.set_history_right_effectiveness(
      GetDivision(static_cast<float>(all.determine_right_count()), all.play_time()));
  return all;
}

}  // namespace game20
