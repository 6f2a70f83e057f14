#include "games/game3/Game3CheckPointDataModel.h"

namespace game3 {

EXPOSE(Game3CheckPointDataModel)

wire::Game3DepthData Game3CheckPointDataModel::GenDepthData() {
  wire::Game3DepthData last = Record();
  DepthRecords::SetPlayTime(last, playTime);
  const auto rights = static_cast<float>(last.right_count());
  // Also when they are 0: the report is refused without them.
  last.set_right_count(last.right_count());
  last.set_wrong_count(last.wrong_count());
  last.set_total_count(last.right_count() + last.wrong_count());
  last.set_right_rate(GetDivision(rights, static_cast<float>(last.total_count())));
  last.set_right_efficiency(GetDivision(rights, last.play_time()));
  last.set_history_right_efficiency(last.right_efficiency());
  return last;
}

}  // namespace game3
