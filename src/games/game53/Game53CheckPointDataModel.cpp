#include "games/game53/Game53CheckPointDataModel.h"

namespace game53 {

EXPOSE(Game53CheckPointDataModel, rightClickNum)

wire::Game53DepthData Game53CheckPointDataModel::GenDepthData() {
  wire::Game53DepthData all = Sum();
  const auto total = static_cast<float>(all.total()), rights = static_cast<float>(rightClickNum);
  all.set_speed_rate(GetDivision(playTime, total));
  all.set_right_rate(GetDivision(rights, total));
  all.set_click_rate(GetDivision(5 * rights, playTime));
  return all;
}

}  // namespace game53
