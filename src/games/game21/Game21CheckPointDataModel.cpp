/*
 * Derives rates from the summed rounds, with each repent counted as one more drawn line.
 */
#include "games/game21/Game21CheckPointDataModel.h"

namespace game21 {

EXPOSE(Game21CheckPointDataModel)

wire::Game21DepthData Game21CheckPointDataModel::GenDepthData() {
  wire::Game21DepthData all = Sum();
  all.set_thinking_time(GetDivision(all.thinking_time(), 1));
  const auto lines = static_cast<float>(all.point_type_count());
  // With 6 lines and 2 repents, 8 were drawn, and the repent rate is 2 of 8.
  const auto drawn = lines + static_cast<float>(all.repent_count());
  all.set_repent_rate(GetDivision(static_cast<float>(all.repent_count()), drawn));
  all.set_average_thinking_rate(GetDivision(all.play_time(), drawn));
  all.set_brain_simulation_efficiency(GetDivision(lines, all.thinking_time()));
  return all;
}

}  // namespace game21
