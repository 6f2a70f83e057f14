/*
 * Adds totals and rates to the summed counts. The total must be set before the first rate, which
 * divides by it: 8 right, 2 wrong and 2 missed give 2 / 12.
 */
#include "games/game8/Game8Model.h"

namespace game8 {

EXPOSE(Game8Model)

wire::Game8DepthData Game8Model::GenDepthData() {
  wire::Game8DepthData all = Sum();
  const int right = all.right_count(), wrong = all.wrong_count();
  all.set_total_count(right + wrong + all.miss_count());
  // The share of rings that were stopped by mistake.
  all.set_right_frequency(
      GetDivision(static_cast<float>(wrong), static_cast<float>(all.total_count())));
  all.set_judging_frequency(GetDivision(static_cast<float>(right + wrong), playTime));
  all.set_history_right_frequency(GetDivision(static_cast<float>(right), playTime));
  return all;
}

}  // namespace game8
