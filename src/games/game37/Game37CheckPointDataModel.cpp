/*
 * Derives the memory and answer figures from the summed records.
 */
#include "games/game37/Game37CheckPointDataModel.h"

namespace game37 {

EXPOSE(Game37CheckPointDataModel)

wire::Game37DepthData Game37CheckPointDataModel::GenDepthData() {
  wire::Game37DepthData all = Sum();
  const auto rights = static_cast<float>(all.total_right_count());
  all.set_memory_time(GetDivision(all.memory_time(), 1));
  all.set_memory_right_rate(
      GetDivision(rights, static_cast<float>(all.total() * all.report_count())));
  // Memory time is taken out here, so this rate covers the remaining play time, while the history
  // rate below divides by all of it.
  all.set_right_effectiveness(GetDivision(rights, all.play_time() - all.memory_time()));
  all.set_history_effectiveness(
      GetDivision(static_cast<float>(all.last_right_count()), all.play_time()));
  return all;
}

}  // namespace game37
