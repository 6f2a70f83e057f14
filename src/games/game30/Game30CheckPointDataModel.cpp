/*
 * Adds three rates to the counts from Sum: least moves by moves, right links by links, and least
 * moves by play time. The casts keep the divisions from dropping fractions.
 */
#include "games/game30/Game30CheckPointDataModel.h"

namespace game30 {

EXPOSE(Game30CheckPointDataModel)

wire::Game30DepthData Game30CheckPointDataModel::GenDepthData() {
  wire::Game30DepthData all = Sum();
  const auto least = static_cast<float>(all.min_move_count());
  all.set_right_rate(GetDivision(least, static_cast<float>(all.move_count())));
  all.set_simulation_effectiveness(
      GetDivision(static_cast<float>(all.right_count()), static_cast<float>(all.link_count())));
  all.set_history_simulation_effectiveness(GetDivision(least, playTime));
  return all;
}

}  // namespace game30
