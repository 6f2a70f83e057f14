/*
 * Turns the summed depth data into ratios, among them play_time per closed pod, and
 * possible_count, the inner edges of solved boards, per unit of play_time. The sums stay beside
 * them in the result.
 */
#include "games/game28/Game28CheckPointDataModel.h"

namespace game28 {

EXPOSE(Game28CheckPointDataModel)

wire::Game28DepthData Game28CheckPointDataModel::GenDepthData() {
  wire::Game28DepthData all = Sum();
  const auto made = static_cast<float>(all.play_count());
  const int needed = Sum(&Depth::count).play_count();
  all.set_right_rate(GetDivision(static_cast<float>(all.count()), static_cast<float>(needed)));
  all.set_average_thinking_frequency(GetDivision(all.play_time(), made));
  all.set_history_reasoning_efficiency(
      GetDivision(static_cast<float>(all.possible_count()), all.play_time()));
  return all;
}

}  // namespace game28
