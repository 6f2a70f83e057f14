/*
 * Adds up the rounds for the statistics and derives two rates from the sum: nine right and three
 * wrong give a right rate of 0.75.
 */
#include "games/game12/Game12CheckPointDataModel.h"

namespace game12 {

EXPOSE(Game12CheckPointDataModel)

wire::Game12DepthData Game12CheckPointDataModel::GenDepthData() {
  wire::Game12DepthData all = Sum();
  const auto rights = static_cast<float>(all.right_count());
  all.set_right_rate(GetDivision(rights, rights + static_cast<float>(all.wrong_count())));
  all.set_history_right_efficiency(GetDivision(rights, all.play_time()));
  return all;
}

}  // namespace game12
