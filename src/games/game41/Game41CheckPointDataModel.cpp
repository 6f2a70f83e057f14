/*
 * Compares the fewest taps with the taps made and the time spent.
 */
#include "games/game41/Game41CheckPointDataModel.h"

namespace game41 {

EXPOSE(Game41CheckPointDataModel, leastTaps)

wire::Game41DepthData Game41CheckPointDataModel::GenDepthData() {
  wire::Game41DepthData all = Sum();
  const auto seconds = static_cast<float>(all.play_time()), least = static_cast<float>(leastTaps),
             taps = static_cast<float>(all.action_count());
  all.set_action_frequency(GetDivision(seconds, taps));
  // Links can allow a shorter way than undoing the scramble, hence the cap at 1.
  all.set_right_rate(std::min(GetDivision(least, taps), 1.f));
  all.set_history_effectiveness(GetDivision(least, seconds));
  return all;
}

}  // namespace game41
