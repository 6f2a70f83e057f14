/*
 * Completes the record from Sum(): the total comes from the right and wrong counts and must be set
 * before the rate that divides by it.
 */
#include "games/game3/Game3CheckPointDataModel.h"

namespace game3 {

EXPOSE(Game3CheckPointDataModel)

wire::Game3DepthData Game3CheckPointDataModel::GenDepthData() {
  wire::Game3DepthData all = Sum();
  const auto rights = static_cast<float>(all.right_count());
  all.set_total_count(all.right_count() + all.wrong_count());
  all.set_right_rate(GetDivision(rights, static_cast<float>(all.total_count())));
  all.set_right_efficiency(GetDivision(rights, all.play_time()));
  all.set_history_right_efficiency(all.right_efficiency());
  return all;
}

}  // namespace game3
