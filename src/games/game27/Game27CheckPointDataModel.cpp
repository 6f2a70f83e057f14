/*
 * Adds rates to the summed counts of the rounds, all of them shares of the same total.
 */
#include "games/game27/Game27CheckPointDataModel.h"

namespace game27 {

EXPOSE(Game27CheckPointDataModel)

wire::Game27DepthData Game27CheckPointDataModel::GenDepthData() {
  wire::Game27DepthData all = Sum();
  const auto rate = [total = static_cast<float>(all.total())](int count) {
    return GetDivision(static_cast<float>(count), total);
  };
  all.set_right_rate(rate(all.right_count()));
  all.set_multi_point_rate(rate(all.multi_point_count()));
  // This one can exceed 1, as several right lanterns may fall into one counted touch.
  all.set_correct_efficiency(rate(all.right_card_count()));
  return all;
}

}  // namespace game27
