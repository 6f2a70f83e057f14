/*
 * Completes the record from Sum() with its quotients. The look time is rounded first, and the two
 * quotients that use it then work with the rounded value.
 */
#include "games/game29/Game29CheckPointDataModel.h"

namespace game29 {

EXPOSE(Game29CheckPointDataModel)

wire::Game29DepthData Game29CheckPointDataModel::GenDepthData() {
  wire::Game29DepthData all = Sum();
  all.set_memory_time(GetDivision(all.memory_time(), 1));  // two decimals
  all.set_right_rate(GetDivision(all.right_count(), all.total_count()));
  all.set_memory_rate(GetDivision(all.right_count(), playTime - all.memory_time()));
  all.set_history_memory_efficiency(GetDivision(all.right_count(), all.memory_time()));
  return all;
}

}  // namespace game29
