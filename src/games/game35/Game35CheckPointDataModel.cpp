/*
 * Derives the closing statistics from the summed records: a right rate, words per second of
 * question time, and a rate for the rest of the play time.
 */
#include "games/game35/Game35CheckPointDataModel.h"

namespace game35 {

EXPOSE(Game35CheckPointDataModel)

wire::Game35DepthData Game35CheckPointDataModel::GenDepthData() {
  wire::Game35DepthData all = Sum();
  all.set_question_time(GetDivision(all.question_time(), 1));
  const auto divide = [](int of, float by) { return GetDivision(static_cast<float>(of), by); };
  all.set_right_rate(
      divide(all.right_count(), static_cast<float>(all.right_count() + all.error_total())));
  all.set_right_speed(divide(all.total(), all.question_time()));
  // The words of failed questions are taken off.
  all.set_history_read_effectiveness(
      divide(all.total() - all.error_total(), playTime - all.question_time()));
  return all;
}

}  // namespace game35
