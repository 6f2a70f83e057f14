/*
 * Completes the summed round data with the configured time and with counted cells over play time,
 * which goes into both rate fields.
 */
#include "games/game4/Game4CheckPointDataModel.h"

namespace game4 {

EXPOSE(Game4CheckPointDataModel)

wire::Game4DepthData Game4CheckPointDataModel::GenDepthData() {
  wire::Game4DepthData all = Sum();
  all.set_config_time(static_cast<float>(gameConfig->commonConfig.gameTime));
  const auto cells = static_cast<float>(all.total_process_count());
  all.set_right_speed_rate(GetDivision(cells, all.play_time()));
  all.set_history_right_rate(all.right_speed_rate());
  return all;
}

}  // namespace game4
