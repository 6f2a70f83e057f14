/*
 * Turns the sum of the round records into three figures: taps over play time, board size plus
 * largest group, and chosen stamps plus that group squared over play time.
 */
#include "games/game40/Game40CheckPointDataModel.h"

namespace game40 {

EXPOSE(Game40CheckPointDataModel)

wire::Game40DepthData Game40CheckPointDataModel::GenDepthData() {
  wire::Game40DepthData all = Sum();
  const int most = all.max_combination_count();
  all.set_processing_speed(GetDivision(static_cast<float>(all.total()), all.play_time()));
  all.set_logical_difficulty(static_cast<float>(all.checkerboard_size() + most));
  all.set_history_reasoning_rate(
      GetDivision(static_cast<float>(all.right_count() + most * most), all.play_time()));
  return all;
}

}  // namespace game40
