/*
 * Turns a round's totals into the figures to report: time a dish, dishes over play time, and time
 * a dish without the cooking.
 */
#include "games/game47/Game47CheckPointDataModel.h"

#include <algorithm>

namespace game47 {

EXPOSE(Game47CheckPointDataModel, GetActionTime)

wire::Game47DepthData Game47CheckPointDataModel::GenDepthData() {
  wire::Game47DepthData all = Sum();
  const auto dishes = static_cast<float>(all.finish_count());
  all.set_avg_time(GetDivision(playTime, dishes));
  all.set_action_time(GetActionTime(all.finish_count()));
  all.set_history_data(GetDivision(dishes, playTime));
  return all;
}

float Game47CheckPointDataModel::GetActionTime(int finishCount) const {
  HOTFIX_RESULT(finishCount);
  const Game47RoundConfig& row = CurrentRow();
  // Dishes cook in batches, one to a pan: with 2 pans, 5 s of cooking and 5 dishes, 5 / 2 + 1 = 3
  // batches take 15 s off the play time.
  const int cooked = row.CookingTime * (finishCount / std::max(row.MapSize, 1) + 1);
  return std::max(
      GetDivision(playTime - static_cast<float>(cooked), static_cast<float>(finishCount)), 0.f);
}

}  // namespace game47
